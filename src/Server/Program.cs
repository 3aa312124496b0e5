using System.Data.Common;
using System.IO.Pipelines;
using System.Net.Sockets;
using System.Text;
using Microsoft.Extensions.FileProviders;
using Quillet.Server;
using Quillet.Service;
using Quillet.Service.Endpoints;

// Puts the game's service before many players: Quillet.Server PORT DATA CONTENT [SETTINGS]
if (args is not [var port, var data, var content, .. var more] || !ushort.TryParse(port, out var number) || more.Length > 1)
{
    Console.Error.WriteLine("./serve --port N --data DIR --settings FILE");
    return 2;
}
var readAgain = TimeSpan.FromSeconds(5);
try
{
    var settings = more is [var file] ? ServerSettings.Read(file) : new();
    if (File.Exists(data)) throw new IOException($"{data} is a file, and the data want a folder.");
    Directory.CreateDirectory(data);
    var store = Path.Combine(data, "service.db");
    using DocumentStore documents = settings.Database is { } connection ? new PostgresDocumentStore(connection) : new SqliteDocumentStore(store);
    var place = (documents as PostgresDocumentStore)?.Location ?? store;
    // The configuration is kept there first, and would be blamed.
    if (!documents.CanReadAndWrite()) throw new IOException($"Nothing can be kept in {place}: the server may not write there, or the disk is full.");
    // Whoever is refused again and again leaves room for what else goes wrong.
    var (journal, refusals) = (new ThrottledLogger(Say), new ThrottledLogger(Say));
    using var service = new GameService(new()
    {
        ContentFolder = content, DataFolder = data, Documents = documents, Log = journal.LogLine, LogRejectedRequest = refusals.LogLine,
        MaxReportBytes = (long)settings.MegabytesForRows << 20,
    });
    service.CheckContent();
    DocumentStore.ReserveThreads();
    using var turns = new RequestQueue(settings.CallsAtOnce);
    using var app = Open(settings, service, turns, journal);
    app.Start();
    Say($"The service listens on port {number}, and keeps what it knows in {place}.");
    // The log names a slip at once, and not only when a player asks for what stands there.
    using var reading = new Timer(_ => service.CheckContent(), null, readAgain, readAgain);
    app.WaitForShutdown();
    return 0;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException or SocketException
    or InvalidDataException or DbException or ArgumentException)
{
    Console.Error.WriteLine(error.Message.ReplaceLineEndings(" ").Trim());
    return 1;
}

// It may go to a file on a full disk.
static void Say(string line)
{
    try { Console.WriteLine(line); }
    catch (IOException) { }
}

WebApplication Open(ServerSettings settings, GameService service, RequestQueue turns, ThrottledLogger journal)
{
    var builder = WebApplication.CreateSlimBuilder();
    builder.WebHost.UseUrls($"http://*:{number}").ConfigureKestrel(static server => server.Limits.MaxRequestBodySize = GameService.MaxRequestLength);
    // Why it can't start is said once, and shorter.
    builder.Logging.ClearProviders().SetMinimumLevel(LogLevel.Warning).AddProvider(journal)
        .AddFilter("Microsoft.Extensions.Hosting.Internal.Host", LogLevel.None);
    builder.Services.AddRateLimiter(settings.ConfigureRateLimiter);

    var app = builder.Build();
    var (health, proxies) = (new HealthCheck(service.Documents), new UntrustedProxyDetector(journal.LogLine));
    app.UseForwardedHeaders(settings.CreateForwardedHeadersOptions());
    app.Map("/health", asked => asked.Run(async context =>
    {
        var isGood = await health.IsHealthy();
        context.Response.StatusCode = isGood ? StatusCodes.Status200OK : StatusCodes.Status503ServiceUnavailable;
        await context.Response.WriteAsync(isGood ? "Healthy" : "Unhealthy");
    }));
    app.UseRateLimiter();
    var files = Directory.CreateDirectory(settings.Files ?? Path.Combine(data, "files")).FullName;
    app.UseStaticFiles(new StaticFileOptions
    {
        FileProvider = new PhysicalFileProvider(files), RequestPath = BundleEndpoints.FilesPath.TrimEnd('/'), ServeUnknownFileTypes = true,
    });
    app.Run(async context =>
    {
        proxies.Check(context);
        try { await Respond(context, service, turns); }
        catch (Exception error) when (error is IOException or OperationCanceledException) { context.Abort(); }
    });
    return app;
}

static async Task Respond(HttpContext context, GameService service, RequestQueue turns)
{
    var (request, aborted) = (context.Request, context.RequestAborted);
    var call = new ServiceRequest(request.Method, request.Path, request.QueryString.Value ?? "")
    {
        BaseAddress = $"{request.Scheme}://{request.Host}", Authorization = $"{request.Headers.Authorization}",
    };
    ServiceResponse answer;
    try
    {
        call = call with { Body = await Read(request.BodyReader) };
        answer = await turns.Run(RequestQueue.GetClientAddress(context), () => service.Handle(call, aborted), aborted);
    }
    // It comes too slowly, is too long, or ends in the middle.
    catch (BadHttpRequestException error) { answer = service.Reject(call, error.Message, error.StatusCode); }
    (context.Response.StatusCode, context.Response.ContentType, context.Response.ContentLength) = (answer.Status, answer.ContentType, answer.Bytes.Length);
    await context.Response.Body.WriteAsync(answer.Bytes, aborted);
}

// It ends by itself when the asker goes. To give up reading in between would cost the log a page each time.
static async Task<string> Read(PipeReader body)
{
    while (true)
    {
        var read = await body.ReadAsync();
        if (read.IsCompleted)
        {
            var text = Encoding.UTF8.GetString(read.Buffer);
            body.AdvanceTo(read.Buffer.End);
            return text;
        }
        body.AdvanceTo(read.Buffer.Start, read.Buffer.End);
    }
}
