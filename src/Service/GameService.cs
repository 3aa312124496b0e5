using System.Net;
using System.Net.Http.Headers;
using Newtonsoft.Json.Linq;
using Quillet.Service.Endpoints;

namespace Quillet.Service;

/// <summary>
/// Handles all requests that the game sends to a server. The service runs either inside the game, for a single player, or on a web server, for
/// many players. <see cref="AddEndpoint"/> registers an endpoint.
/// </summary>
public sealed class GameService : IDisposable
{
    /// <summary>The maximum length of a request's body, in characters. Unmodified games send much less.</summary>
    public const int MaxRequestLength = 64 * 1024;

    private const int MaxRejectionLogLength = 300;

    private readonly Dictionary<string, Func<ServiceRequest, object>> endpoints = [];
    private readonly ServiceOptions options;
    private readonly ReportRowFiles? reportRowFiles;

    public GameService(ServiceOptions options)
    {
        this.options = options;
        if (options.DataFolder is { } folder)
        {
            Directory.CreateDirectory(folder);
            reportRowFiles = new(folder, options.MaxReportBytes, options.Log);
        }
        Content = new(options.ContentFolder, options.Now, options.Log);
        Documents = options.Documents ?? CreateDocumentStore(options);
        Players = new(Documents);
        TimeEndpoints.AddTo(this);
        DictionaryEndpoints.AddTo(this);
        ActivityEndpoints.AddTo(this);
        ReportEndpoints.AddTo(this);
        ConfigEndpoints.AddTo(this);
        PlayerEndpoints.AddTo(this);
        var tournaments = TournamentEndpoints.AddTo(this);
        OfferEndpoints.AddTo(this);
        var accounts = new PlayerAccounts(this);
        FriendEndpoints.AddTo(this, accounts);
        GiftEndpoints.AddTo(this, accounts);
        RecordEndpoints.AddTo(this, accounts);
        ComputerEndpoints.AddTo(this, accounts, tournaments);
        RewardEndpoints.AddTo(this);
        SaveEndpoints.AddTo(this);
        TransferEndpoints.AddTo(this);
        RankingEndpoints.AddTo(this);
        CodeEndpoints.AddTo(this);
        TileEndpoints.AddTo(this);
        BundleEndpoints.AddTo(this);
    }

    public ContentFiles Content { get; }
    public DocumentStore Documents { get; }
    public Players Players { get; }
    public DateTimeOffset Now => options.Now();
    public bool IsInProcess => options.IsInProcess;

    /// <summary>Errors that tests simulate, by the path of the endpoint. The path "" stands for all endpoints.</summary>
    public Dictionary<string, Fault> Faults { get; } = [];

    /// <param name="path">The path of the endpoint. "*" as the last segment matches any text.</param>
    /// <param name="handler">Returns a <see cref="ServiceResponse"/>, or any other object to send as JSON.</param>
    public void AddEndpoint(string method, string path, Func<ServiceRequest, object> handler) => endpoints.Add($"{method} {path}", handler);

    /// <summary>Adds an endpoint under two paths: one for the released game, and one for its test builds.</summary>
    public void AddEndpointWithTestPath(string method, string path, Func<ServiceRequest, object> handler)
    {
        AddEndpoint(method, path, handler);
        AddEndpoint(method, path + "Test", handler);
    }

    /// <summary>Passes a telemetry row to <see cref="ServiceOptions.SaveReportRow"/>. If that is null, writes the row to a file.</summary>
    internal void SaveReportRow(string table, JObject row)
    {
        if (options.SaveReportRow is { } save) save(table, row);
        else reportRowFiles?.Add(Now, table, row);
    }

    /// <exception cref="IOException">A test simulates a lost connection: see <see cref="Faults"/>.</exception>
    public async Task<ServiceResponse> Handle(ServiceRequest request, CancellationToken cancellation = default)
    {
        var fault = Faults.GetValueOrDefault(request.Path) ?? Faults.GetValueOrDefault(request.WildcardPath) ?? Faults.GetValueOrDefault("");
        return fault is null ? Respond(request) : await fault.Apply(() => Respond(request), cancellation);
    }

    /// <summary>Handles a request from an <see cref="HttpClient"/> in the same process, without using the network.</summary>
    public async Task<HttpResponseMessage> Send(HttpRequestMessage httpRequest, CancellationToken cancellation)
    {
        var body = httpRequest.Content is { } content ? await content.ReadAsStringAsync(cancellation) : "";
        var request = new ServiceRequest(httpRequest.Method.Method, httpRequest.RequestUri!.AbsolutePath, httpRequest.RequestUri.Query, body)
        {
            BaseAddress = httpRequest.RequestUri.GetLeftPart(UriPartial.Authority), Authorization = $"{httpRequest.Headers.Authorization}",
        };
        var response = await Handle(request, cancellation);
        return new((HttpStatusCode)response.Status)
        {
            Content = new ByteArrayContent(response.Bytes) { Headers = { ContentType = new MediaTypeHeaderValue(response.ContentType) } },
        };
    }

    /// <summary>
    /// Logs why a request is invalid, and returns an error response. The line in the log is short, because clients can cause many of them.
    /// </summary>
    /// <param name="reason">Written to the log, but not sent to the client.</param>
    public ServiceResponse Reject(ServiceRequest request, string reason, int status, string responseText = "This can't be answered")
    {
        var line = $"{request.Method} {request.Path} was rejected: {reason}".ReplaceLineEndings(" ");
        (options.LogRejectedRequest ?? options.Log)(line.Length > MaxRejectionLogLength ? line[..MaxRejectionLogLength] : line);
        return ServiceResponse.Text(responseText, status);
    }

    public void Dispose() => Documents.Dispose();

    private static SqliteDocumentStore CreateDocumentStore(ServiceOptions options) =>
        new(options.DataFolder is { } folder ? Path.Combine(folder, "service.db") : null, isExclusive: options.IsInProcess);

    private ServiceResponse Respond(ServiceRequest request)
    {
        if (request.Body.Length > MaxRequestLength) return Reject(request, "The body is too long", 413);
        var handler = endpoints.GetValueOrDefault($"{request.Method} {request.Path}")
            ?? endpoints.GetValueOrDefault($"{request.Method} {request.WildcardPath}");
        if (handler is null) return ServiceResponse.NotFound;
        try
        {
            var result = handler(request);
            return result as ServiceResponse ?? ServiceResponse.Json(result);
        }
        catch (BadRequestException error) { return Reject(request, error.Message, 400, error.ResponseText); }
        catch (UnauthorizedRequestException error) { return Reject(request, error.Message, 401, error.Message); }
        catch (StorageFullException error)
        {
            options.Log($"{request.Method} {request.Path} failed: {error.Message}");
            return ServiceResponse.Text("The service can't keep anything now", 503);
        }
        catch (Exception error)
        {
            options.Log($"{request.Method} {request.Path} failed: {error}");
            return ServiceResponse.Text("The service failed", 500);
        }
    }
}
