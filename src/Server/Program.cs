using System.IO.Pipelines;
using System.Text;
using Microsoft.Extensions.FileProviders;
using Microsoft.Extensions.Logging.Console;
using Quillet.Server;
using Quillet.Service;
using Quillet.Service.Endpoints;

// Puts the game's service before many players: Quillet.Server PORT DATA CONTENT [SETTINGS]
if (args is not [var port, var data, var content, .. var more] || !ushort.TryParse(port, out var number) || more.Length > 1)
{
    Console.Error.WriteLine("./serve --port N --data DIR --settings FILE");
    return 2;
}

// Whoever waits for the documents keeps a thread. The others wait without one: what the documents answer needs threads too.
const int Threads = 100, Turns = 60;
ThreadPool.SetMinThreads(Threads, Threads);
using var turns = new SemaphoreSlim(Turns);
var builder = WebApplication.CreateSlimBuilder();
if (more is [var file]) builder.Configuration.AddJsonFile(Path.GetFullPath(file), optional: false);
builder.WebHost.UseUrls($"http://*:{number}").ConfigureKestrel(static server => server.Limits.MaxRequestBodySize = 4 * GameService.LongestCall);
builder.Logging.SetMinimumLevel(LogLevel.Warning).AddSimpleConsole(static console => console.ColorBehavior = LoggerColorBehavior.Disabled);
var settings = builder.Configuration.Get<ServerSettings>() ?? new();
builder.Services.AddRateLimiter(settings.Limit);

GameService service;
Documents documents;
try
{
    Directory.CreateDirectory(data);
    documents = settings.Database is { } connection ? new SharedDocuments(connection) : new FileDocuments(Path.Combine(data, "service.db"));
    service = new(new() { Content = content, Data = data, Documents = documents, Log = static line => Console.WriteLine(line) });
    service.CheckContent();
}
catch (IOException) { return Refuse($"Another server uses the folder {data}. Give this one a folder of its own with --data, or let both share a database (docs/serving.md)."); }
catch (Exception error) when (error is InvalidDataException or System.Data.Common.DbException) { return Refuse(error.Message); }

builder.Services.AddHealthChecks().AddCheck("documents", new StoreCheck(documents));
using var app = builder.Build();
app.UseForwardedHeaders(settings.Proxies());
app.UseHealthChecks("/health");
app.UseRateLimiter();
var files = Directory.CreateDirectory(settings.Files ?? Path.Combine(data, "files")).FullName;
app.UseStaticFiles(new StaticFileOptions { FileProvider = new PhysicalFileProvider(files), RequestPath = BundleEndpoints.Files.TrimEnd('/'), ServeUnknownFileTypes = true });
app.Run(async context =>
{
    var request = context.Request;
    try
    {
        var body = await Read(request.BodyReader, context.RequestAborted);
        var call = new Call(request.Method, request.Path, request.QueryString.Value ?? "", body)
        {
            Address = $"{request.Scheme}://{request.Host}", Authorization = $"{request.Headers.Authorization}",
        };
        Answer answer;
        await turns.WaitAsync(context.RequestAborted);
        try { answer = await service.Ask(call, context.RequestAborted); }
        finally { turns.Release(); }
        (context.Response.StatusCode, context.Response.ContentType, context.Response.ContentLength) = (answer.Status, answer.Type, answer.Bytes.Length);
        await context.Response.Body.WriteAsync(answer.Bytes, context.RequestAborted);
    }
    catch (BadHttpRequestException error) { context.Response.StatusCode = error.StatusCode; }
    catch (Exception error) when (error is IOException or OperationCanceledException) { context.Abort(); }
});
app.Start();
Console.WriteLine($"The service listens on port {number}.");
app.WaitForShutdown();
service.Dispose();
return 0;

static int Refuse(string why)
{
    Console.Error.WriteLine(why);
    return 1;
}

static async Task<string> Read(PipeReader body, CancellationToken aborted)
{
    while (true)
    {
        var read = await body.ReadAsync(aborted);
        if (read.IsCompleted)
        {
            var text = Encoding.UTF8.GetString(read.Buffer);
            body.AdvanceTo(read.Buffer.End);
            return text;
        }
        body.AdvanceTo(read.Buffer.Start, read.Buffer.End);
    }
}
