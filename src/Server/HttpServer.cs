using System.Buffers;
using System.IO.Pipelines;
using System.Text;
using Microsoft.Extensions.FileProviders;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Server;

/// <summary>Makes the game's service available over HTTP.</summary>
internal sealed class HttpServer(GameService service, RequestQueue requests, ThrottledLogger logger)
{
    /// <summary>Creates the web application, which the caller then starts.</summary>
    /// <param name="filesFolder">The folder with files that games can download. It is created if it doesn't exist.</param>
    public WebApplication CreateApp(ushort port, ServerSettings settings, string filesFolder)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.WebHost.UseUrls($"http://*:{port}").ConfigureKestrel(static server => server.Limits.MaxRequestBodySize = GameService.MaxRequestLength);
        // Switch off the log of the .NET host. It would repeat errors at the start, which the program prints itself.
        builder.Logging.ClearProviders().SetMinimumLevel(LogLevel.Warning).AddProvider(logger)
            .AddFilter("Microsoft.Extensions.Hosting.Internal.Host", LogLevel.None);
        builder.Services.AddRateLimiter(settings.ConfigureRateLimiter);

        var app = builder.Build();
        app.UseForwardedHeaders(settings.CreateForwardedHeadersOptions());
        // Register the health check before the rate limiter, so that requests from monitoring are never rejected.
        var healthCheck = new HealthCheck(service.Documents);
        app.Map("/health", health => health.Run(context => RespondWithHealth(context, healthCheck)));
        app.UseRateLimiter();
        app.UseStaticFiles(new StaticFileOptions
        {
            FileProvider = new PhysicalFileProvider(Directory.CreateDirectory(filesFolder).FullName),
            RequestPath = BundleEndpoints.FilesPath.TrimEnd('/'),
            ServeUnknownFileTypes = true,
        });
        var proxyDetector = new UntrustedProxyDetector(logger.LogLine);
        app.Run(async context =>
        {
            proxyDetector.Check(context);
            try { await Respond(context); }
            catch (Exception error) when (error is IOException or OperationCanceledException) { context.Abort(); }
        });
        return app;
    }

    private static async Task RespondWithHealth(HttpContext context, HealthCheck healthCheck)
    {
        var isHealthy = await healthCheck.IsHealthy();
        context.Response.StatusCode = isHealthy ? StatusCodes.Status200OK : StatusCodes.Status503ServiceUnavailable;
        await context.Response.WriteAsync(isHealthy ? "Healthy" : "Unhealthy");
    }

    /// <summary>Passes a request to the service and sends its response.</summary>
    private async Task Respond(HttpContext context)
    {
        var httpRequest = context.Request;
        var request = new ServiceRequest(httpRequest.Method, httpRequest.Path, httpRequest.QueryString.Value ?? "")
        {
            BaseAddress = $"{httpRequest.Scheme}://{httpRequest.Host}", Authorization = $"{httpRequest.Headers.Authorization}",
        };
        ServiceResponse response;
        try
        {
            var body = await ReadBody(httpRequest.BodyReader);
            var clientAddress = RequestQueue.GetClientAddress(context);
            // Decode the body only when it is the request's turn. Thousands of requests can wait, and the text needs twice as much memory as the bytes.
            response = await requests.Run(
                clientAddress, () => service.Handle(request with { Body = Encoding.UTF8.GetString(body) }, context.RequestAborted), context.RequestAborted);
        }
        // Thrown if the request's body is incomplete, too long, or sent too slowly.
        catch (BadHttpRequestException error) { response = service.Reject(request, error.Message, error.StatusCode); }
        context.Response.StatusCode = response.Status;
        context.Response.ContentType = response.ContentType;
        context.Response.ContentLength = response.Bytes.Length;
        await context.Response.Body.WriteAsync(response.Bytes, context.RequestAborted);
    }

    /// <summary>
    /// Reads the body of a request. Reading ends by itself when the client disconnects. There is no cancellation token, because each disconnect would then
    /// log a long stack trace.
    /// </summary>
    private static async Task<byte[]> ReadBody(PipeReader body)
    {
        while (true)
        {
            var result = await body.ReadAsync();
            if (result.IsCompleted)
            {
                var bytes = result.Buffer.ToArray();
                body.AdvanceTo(result.Buffer.End);
                return bytes;
            }
            body.AdvanceTo(consumed: result.Buffer.Start, examined: result.Buffer.End);
        }
    }
}
