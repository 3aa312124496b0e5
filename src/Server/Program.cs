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
    using Documents documents = settings.Database is { } connection ? new SharedDocuments(connection) : new FileDocuments(store);
    var place = (documents as SharedDocuments)?.Place ?? store;
    // The configuration is kept there first, and would be blamed.
    if (!documents.Answer()) throw new IOException($"Nothing can be kept in {place}: the server may not write there, or the disk is full.");
    // Whoever is refused again and again leaves room for what else goes wrong.
    var (journal, refusals) = (new Journal(Say), new Journal(Say));
    using var service = new GameService(new()
    {
        Content = content, Data = data, Documents = documents, Log = journal.Say, Refusals = refusals.Say,
        RoomForRows = (long)settings.MegabytesForRows << 20,
    });
    service.CheckContent();
    Documents.LetManyAsk();
    using var turns = new Turns(settings.CallsAtOnce);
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

WebApplication Open(ServerSettings settings, GameService service, Turns turns, Journal journal)
{
    var builder = WebApplication.CreateSlimBuilder();
    builder.WebHost.UseUrls($"http://*:{number}").ConfigureKestrel(static server => server.Limits.MaxRequestBodySize = GameService.LongestCall);
    // Why it can't start is said once, and shorter.
    builder.Logging.ClearProviders().SetMinimumLevel(LogLevel.Warning).AddProvider(journal)
        .AddFilter("Microsoft.Extensions.Hosting.Internal.Host", LogLevel.None);
    builder.Services.AddRateLimiter(settings.Limit);

    var app = builder.Build();
    var (health, proxies) = (new Health(service.Documents), new ProxyWatch(journal.Say));
    app.UseForwardedHeaders(settings.Proxies());
    app.Map("/health", asked => asked.Run(async context =>
    {
        var isGood = await health.IsGood();
        context.Response.StatusCode = isGood ? StatusCodes.Status200OK : StatusCodes.Status503ServiceUnavailable;
        await context.Response.WriteAsync(isGood ? "Healthy" : "Unhealthy");
    }));
    app.UseRateLimiter();
    var files = Directory.CreateDirectory(settings.Files ?? Path.Combine(data, "files")).FullName;
    app.UseStaticFiles(new StaticFileOptions
    {
        FileProvider = new PhysicalFileProvider(files), RequestPath = BundleEndpoints.Files.TrimEnd('/'), ServeUnknownFileTypes = true,
    });
    app.Run(async context =>
    {
        proxies.Look(context);
        try { await Respond(context, service, turns); }
        catch (Exception error) when (error is IOException or OperationCanceledException) { context.Abort(); }
    });
    return app;
}

static async Task Respond(HttpContext context, GameService service, Turns turns)
{
    var (request, aborted) = (context.Request, context.RequestAborted);
    var call = new Call(request.Method, request.Path, request.QueryString.Value ?? "")
    {
        Address = $"{request.Scheme}://{request.Host}", Authorization = $"{request.Headers.Authorization}",
    };
    Answer answer;
    try
    {
        call = call with { Body = await Read(request.BodyReader) };
        answer = await turns.Take(Turns.From(context), () => service.Ask(call, aborted), aborted);
    }
    // It comes too slowly, is too long, or ends in the middle.
    catch (BadHttpRequestException error) { answer = service.Refuse(call, error.Message, error.StatusCode); }
    (context.Response.StatusCode, context.Response.ContentType, context.Response.ContentLength) = (answer.Status, answer.Type, answer.Bytes.Length);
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
