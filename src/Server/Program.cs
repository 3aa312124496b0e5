using System.IO.Pipelines;
using System.Text;
using Microsoft.Extensions.Logging.Console;
using Quillet.Service;

// Puts the game's service before many players: Quillet.Server PORT DATA CONTENT
if (args is not [var port, var data, var content] || !ushort.TryParse(port, out var number))
{
    Console.Error.WriteLine("./serve --port N --data DIR");
    return 2;
}

var builder = WebApplication.CreateSlimBuilder();
builder.WebHost.UseUrls($"http://*:{number}").ConfigureKestrel(static server => server.Limits.MaxRequestBodySize = 4 * GameService.LongestCall);
builder.Logging.SetMinimumLevel(LogLevel.Warning).AddSimpleConsole(static console => console.ColorBehavior = LoggerColorBehavior.Disabled);
using var app = builder.Build();
using var service = new GameService(new() { Content = content, Data = data, Log = line => app.Logger.LogWarning("{Line}", line) });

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
        var answer = await service.Ask(call, context.RequestAborted);
        (context.Response.StatusCode, context.Response.ContentType, context.Response.ContentLength) = (answer.Status, answer.Type, answer.Bytes.Length);
        await context.Response.Body.WriteAsync(answer.Bytes, context.RequestAborted);
    }
    catch (BadHttpRequestException error) { context.Response.StatusCode = error.StatusCode; }
    catch (Exception error) when (error is IOException or OperationCanceledException) { context.Abort(); }
});
app.Start();
Console.WriteLine($"The service listens on port {number}.");
app.WaitForShutdown();
return 0;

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
