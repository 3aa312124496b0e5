using System.Data.Common;
using System.IO.Pipelines;
using System.Net.Sockets;
using System.Text;
using Microsoft.Extensions.FileProviders;
using Quillet.Server;
using Quillet.Service;
using Quillet.Service.Endpoints;

// The web server that makes the game's service available to many players. Usage: Quillet.Server PORT DATA CONTENT [SETTINGS]
if (args.Length is < 3 or > 4 || !ushort.TryParse(args[0], out var port))
{
    Console.Error.WriteLine("./serve --port N --data DIR --settings FILE");
    return 2;
}

var dataFolder = args[1];
var contentFolder = args[2];
var contentCheckInterval = TimeSpan.FromSeconds(5);
try
{
    var settings = args.Length == 4 ? ServerSettings.Read(args[3]) : new();
    if (File.Exists(dataFolder)) throw new IOException($"{dataFolder} is a file, but has to be a folder.");
    Directory.CreateDirectory(dataFolder);
    var databaseFile = Path.Combine(dataFolder, "service.db");
    using DocumentStore documents = settings.Database is null ? new SqliteDocumentStore(databaseFile) : new PostgresDocumentStore(settings.Database);
    var location = (documents as PostgresDocumentStore)?.Location ?? databaseFile;
    // Check the store before starting the service. Otherwise, an error in the store would be reported as an error in the configuration.
    if (!documents.CanReadAndWrite()) throw new IOException($"Nothing can be kept in {location}: the server may not write there, or the disk is full.");
    // Each logger limits its lines per minute. Rejected requests have their own logger, so that they can't suppress other errors.
    var errorLogger = new ThrottledLogger(WriteLine);
    var rejectionLogger = new ThrottledLogger(WriteLine);
    using var service = new GameService(new()
    {
        ContentFolder = contentFolder, DataFolder = dataFolder, Documents = documents,
        Log = errorLogger.LogLine, LogRejectedRequest = rejectionLogger.LogLine, MaxReportBytes = (long)settings.MegabytesForRows << 20,
    });
    service.CheckContent();
    DocumentStore.ReserveThreads();
    using var requests = new RequestQueue(settings.CallsAtOnce);
    using var app = CreateApp(settings, service, requests, errorLogger);
    app.Start();
    WriteLine($"The service listens on port {port}, and keeps its data in {location}.");
    // Check regularly for changed content files, so that errors in them are logged before a player needs the file.
    using var contentTimer = new Timer(_ => service.CheckContent(), null, contentCheckInterval, contentCheckInterval);
    app.WaitForShutdown();
    return 0;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException or SocketException
    or InvalidDataException or DbException or ArgumentException)
{
    Console.Error.WriteLine(error.Message.ReplaceLineEndings(" ").Trim());
    return 1;
}

// Ignore errors when writing to the log. The server should keep running even if the disk with the log file is full.
static void WriteLine(string line)
{
    try { Console.WriteLine(line); }
    catch (IOException) { }
}

WebApplication CreateApp(ServerSettings settings, GameService service, RequestQueue requests, ThrottledLogger logger)
{
    var builder = WebApplication.CreateSlimBuilder();
    builder.WebHost.UseUrls($"http://*:{port}").ConfigureKestrel(static server => server.Limits.MaxRequestBodySize = GameService.MaxRequestLength);
    // Switch off the log of the .NET host. It would repeat errors at the start, which are already printed above.
    builder.Logging.ClearProviders().SetMinimumLevel(LogLevel.Warning).AddProvider(logger)
        .AddFilter("Microsoft.Extensions.Hosting.Internal.Host", LogLevel.None);
    builder.Services.AddRateLimiter(settings.ConfigureRateLimiter);

    var app = builder.Build();
    var healthCheck = new HealthCheck(service.Documents);
    var proxyDetector = new UntrustedProxyDetector(logger.LogLine);
    app.UseForwardedHeaders(settings.CreateForwardedHeadersOptions());
    // Register the health check before the rate limiter, so that requests from monitoring are never rejected.
    app.Map("/health", health => health.Run(context => RespondWithHealth(context, healthCheck)));
    app.UseRateLimiter();
    var filesFolder = Directory.CreateDirectory(settings.Files ?? Path.Combine(dataFolder, "files")).FullName;
    app.UseStaticFiles(new StaticFileOptions
    {
        FileProvider = new PhysicalFileProvider(filesFolder), RequestPath = BundleEndpoints.FilesPath.TrimEnd('/'), ServeUnknownFileTypes = true,
    });
    app.Run(async context =>
    {
        proxyDetector.Check(context);
        try { await Respond(context, service, requests); }
        catch (Exception error) when (error is IOException or OperationCanceledException) { context.Abort(); }
    });
    return app;
}

static async Task RespondWithHealth(HttpContext context, HealthCheck healthCheck)
{
    var isHealthy = await healthCheck.IsHealthy();
    context.Response.StatusCode = isHealthy ? StatusCodes.Status200OK : StatusCodes.Status503ServiceUnavailable;
    await context.Response.WriteAsync(isHealthy ? "Healthy" : "Unhealthy");
}

// Passes a request to the service and sends its response.
static async Task Respond(HttpContext context, GameService service, RequestQueue requests)
{
    var httpRequest = context.Request;
    var request = new ServiceRequest(httpRequest.Method, httpRequest.Path, httpRequest.QueryString.Value ?? "")
    {
        BaseAddress = $"{httpRequest.Scheme}://{httpRequest.Host}", Authorization = $"{httpRequest.Headers.Authorization}",
    };
    ServiceResponse response;
    try
    {
        request = request with { Body = await ReadBody(httpRequest.BodyReader) };
        var clientAddress = RequestQueue.GetClientAddress(context);
        response = await requests.Run(clientAddress, () => service.Handle(request, context.RequestAborted), context.RequestAborted);
    }
    // Thrown if the request's body is incomplete, too long, or sent too slowly.
    catch (BadHttpRequestException error) { response = service.Reject(request, error.Message, error.StatusCode); }
    context.Response.StatusCode = response.Status;
    context.Response.ContentType = response.ContentType;
    context.Response.ContentLength = response.Bytes.Length;
    await context.Response.Body.WriteAsync(response.Bytes, context.RequestAborted);
}

// Reads the body of a request. Reading ends by itself when the client disconnects. There is no cancellation token, because each disconnect would then
// log a long stack trace.
static async Task<string> ReadBody(PipeReader body)
{
    while (true)
    {
        var result = await body.ReadAsync();
        if (result.IsCompleted)
        {
            var text = Encoding.UTF8.GetString(result.Buffer);
            body.AdvanceTo(result.Buffer.End);
            return text;
        }
        body.AdvanceTo(consumed: result.Buffer.Start, examined: result.Buffer.End);
    }
}
