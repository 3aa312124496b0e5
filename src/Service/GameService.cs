using System.ComponentModel.DataAnnotations;
using System.Data.Common;
using System.Net;
using System.Net.Http.Headers;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;
using Quillet.Service.Endpoints;

namespace Quillet.Service;

public sealed record ServiceOptions
{
    /// <summary>The path of the folder "content/service", which has the service's own files.</summary>
    public required string ContentFolder { get; init; }

    /// <summary>The folder for stored data. If null, the data is lost when the process ends.</summary>
    public string? DataFolder { get; init; }

    /// <summary>The store for the players' data. If null, a file in <see cref="DataFolder"/> is used.</summary>
    public DocumentStore? Documents { get; init; }

    /// <summary>Returns the current time. Tests can replace it.</summary>
    public Func<DateTimeOffset> Now { get; init; } = static () => DateTimeOffset.UtcNow;

    /// <summary>Whether the service runs inside the game, for a single player, and not on a server.</summary>
    public bool IsInProcess { get; init; }

    /// <summary>Receives each telemetry row and the name of its table. If null, the rows are written to one file per day.</summary>
    public Action<string, JObject>? SaveReportRow { get; init; }

    /// <summary>The maximum total size of the telemetry files, in bytes.</summary>
    public long MaxReportBytes { get; init; } = 3L << 30;

    public Action<string> Log { get; init; } = static _ => { };

    /// <summary>Logs rejected requests. They have their own log because anybody can cause many of them. If null, <see cref="Log"/> is used.</summary>
    public Action<string>? LogRejectedRequest { get; init; }
}

/// <summary>
/// Handles all requests that the game sends to a server. The service runs either inside the game, for a single player, or on a web server, for
/// many players. <see cref="AddEndpoint"/> registers an endpoint.
/// </summary>
public sealed class GameService : IDisposable
{
    /// <summary>The maximum length of a request's body, in characters. Unmodified games send much less.</summary>
    public const int MaxRequestLength = 64 * 1024;

    private const int MaxRowLength = 16 * 1024, MaxRejectionLogLength = 300;

    /// <summary>Settings for reading the service's own files. Unknown names and invalid values are errors.</summary>
    private static readonly JsonSerializerSettings StrictSettings = new()
    {
        MissingMemberHandling = MissingMemberHandling.Error, ContractResolver = new ValidatingContractResolver(),
    };

    private readonly Dictionary<string, Func<ServiceRequest, object>> endpoints = [];
    private readonly ServiceOptions options;

    /// <summary>Each action updates a value that <see cref="CacheUntilChanged{T}"/> has cached.</summary>
    private readonly List<Action> cacheRefreshers = [];

    private readonly ReportRowFiles? reportRowFiles;

    /// <summary>
    /// The latest error in a content file. Remembered so that the same error is logged only once. Null after the files could be read again.
    /// </summary>
    private string? lastLoggedContentError;

    public GameService(ServiceOptions options)
    {
        this.options = options;
        if (options.DataFolder is { } folder)
        {
            Directory.CreateDirectory(folder);
            reportRowFiles = new(folder, options.MaxReportBytes, options.Log);
        }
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
        ComputerEndpoints.AddTo(this, FriendEndpoints.AddTo(this), tournaments);
        RewardEndpoints.AddTo(this);
        SaveEndpoints.AddTo(this);
        TransferEndpoints.AddTo(this);
        RankingEndpoints.AddTo(this);
        CodeEndpoints.AddTo(this);
        TileEndpoints.AddTo(this);
        BundleEndpoints.AddTo(this);
    }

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

    /// <summary>Returns the path of a content file. Never pass a name from a request, because it could lead to any file on the disk.</summary>
    public string GetContentPath(string name) => Path.Combine(options.ContentFolder, name);

    /// <summary>
    /// Reads a JSON file of the service. Unknown names, missing values and values out of range are errors. Null is only allowed inside the property
    /// "Changes", which lists changes to another file. There, null removes a value.
    /// </summary>
    /// <exception cref="InvalidDataException">The file can't be read. The message has its path and the line.</exception>
    public T Read<T>(string name) where T : class => Read(name, ParseStrictly<T>);

    /// <summary>Reads a content file with the given parser.</summary>
    /// <exception cref="InvalidDataException">The file can't be read. The message has its path.</exception>
    public T Read<T>(string name, Func<string, T?> parse) where T : class
    {
        try { return parse(File.ReadAllText(GetContentPath(name))) ?? throw new FormatException("it is empty"); }
        catch (Exception error) { throw new InvalidDataException($"{Path.GetFullPath(GetContentPath(name))} can't be read: {error.Message}", error); }
    }

    /// <summary>Describes where a value is in its JSON file. The text has the same format as the JSON library's error messages.</summary>
    public static string DescribeLocation(JToken token) => $"Path '{token.Path}', line {((IJsonLineInfo)token).LineNumber}.";

    /// <summary>Stores a telemetry row. In the service's own files, personal data is masked, except for the ids that distinguish players.</summary>
    internal void SaveReportRow(string table, JObject row)
    {
        if (options.SaveReportRow is { } save) save(table, row);
        else if (reportRowFiles is not null)
        {
            var line = PersonalData.Mask(new() { ["time"] = Now.UtcDateTime, ["row"] = table, ["with"] = row }).ToString(Formatting.None);
            if (line.Length > MaxRowLength) throw new BadRequestException("The row is too long");
            reportRowFiles.Add(Now, line);
        }
    }

    /// <summary>
    /// Returns a function that creates a value and caches it. The value is created again after a change to one of the files, and on each new day.
    /// If that fails, the error is logged and the previous value is kept.
    /// </summary>
    public Func<T> CacheUntilChanged<T>(Func<T> create, params string[] fileNames)
    {
        CachedValue<T>? cached = null;
        cacheRefreshers.Add(() => GetValue());
        return GetValue;

        T GetValue()
        {
            var sourceTimes = GetSourceTimes(fileNames);
            if (cached is { } current && current.SourceTimes.AsSpan().SequenceEqual(sourceTimes)) return current.Value;
            try
            {
                cached = new(create(), sourceTimes);
                lastLoggedContentError = null;
            }
            catch (Exception error)
            {
                var contentError = error as InvalidDataException ?? CreateContentError(fileNames, error);
                if (cached is null) throw contentError;
                LogContentError(contentError.Message);
                // If a file is invalid, wait until it changes. If the store has failed, try again at the next call.
                var isStoreError = error is DbException or StorageFullException;
                cached = cached with { SourceTimes = isStoreError ? [] : sourceTimes };
            }
            return cached.Value;
        }
    }

    /// <summary>Reads all content files that have changed. Called at the start, this finds errors before the first player connects.</summary>
    /// <exception cref="InvalidDataException">A file can't be read. The message has its path.</exception>
    public void CheckContent()
    {
        foreach (var refresh in cacheRefreshers) refresh();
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

    /// <summary>
    /// Returns when each file was last changed, followed by the current day. A missing file has the default time, so that deleting a file counts as a
    /// change, too.
    /// </summary>
    private DateTime[] GetSourceTimes(string[] fileNames)
    {
        var fileTimes = fileNames.Select(GetContentPath).Select(static path => File.Exists(path) ? File.GetLastWriteTimeUtc(path) : default);
        return [.. fileTimes, Now.Date];
    }

    private InvalidDataException CreateContentError(string[] fileNames, Exception error)
    {
        var paths = fileNames.Select(name => Path.GetFullPath(GetContentPath(name)));
        return new($"{string.Join(" or ", paths)} can't be used: {error.Message}", error);
    }

    /// <summary>Logs an error in a content file, unless the same error was logged just before.</summary>
    private void LogContentError(string message)
    {
        if (lastLoggedContentError == message) return;
        lastLoggedContentError = message;
        options.Log(message);
    }

    private static SqliteDocumentStore CreateDocumentStore(ServiceOptions options) =>
        new(options.DataFolder is { } folder ? Path.Combine(folder, "service.db") : null, isExclusive: options.IsInProcess);

    private static T? ParseStrictly<T>(string text) where T : class
    {
        if (string.IsNullOrWhiteSpace(text)) return null;
        var root = JToken.Parse(text);
        if ((root as JContainer)?.Descendants().FirstOrDefault(IsMissingValue) is { } missing)
        {
            var problem = missing.Type == JTokenType.Null ? "null isn't allowed here" : "A value is missing here";
            throw new FormatException($"{problem}. {DescribeLocation(missing)}");
        }
        using var reader = new JsonTextReader(new StringReader(text));
        try { return JsonSerializer.Create(StrictSettings).Deserialize<T>(reader); }
        catch (ValidationException error)
        {
            // Report the line of the invalid value. If the value is missing in the file, report the line of its object.
            var invalidObject = root.SelectToken(reader.Path)!;
            var location = invalidObject[error.ValidationResult.MemberNames.First()] ?? invalidObject;
            throw new FormatException($"{error.Message} {DescribeLocation(location)}", error);
        }
    }

    /// <summary>Whether a JSON value is missing: there is nothing between two commas, or it is null where null isn't allowed.</summary>
    private static bool IsMissingValue(JToken token) =>
        token.Type == JTokenType.Undefined || (token.Type == JTokenType.Null && !token.Path.StartsWith(Segments.Changes, StringComparison.Ordinal));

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

    /// <param name="SourceTimes">When the files from which the value was created were last changed: the result of <see cref="GetSourceTimes"/>.</param>
    private sealed record CachedValue<T>(T Value, DateTime[] SourceTimes);

    /// <summary>Makes the JSON reader check the validation attributes of every object that it reads.</summary>
    private sealed class ValidatingContractResolver : DefaultContractResolver
    {
        protected override JsonObjectContract CreateObjectContract(Type type)
        {
            var contract = base.CreateObjectContract(type);
            contract.OnDeserializedCallbacks.Add((value, _) => Validate(value, contract));
            return contract;
        }

        /// <exception cref="ValidationException">A value is invalid. The error has the property's name as it is written in the file.</exception>
        private static void Validate(object value, JsonObjectContract contract)
        {
            try { Validator.ValidateObject(value, new(value), validateAllProperties: true); }
            catch (ValidationException error)
            {
                var memberName = error.ValidationResult.MemberNames.First();
                var jsonName = contract.Properties.First(property => property.UnderlyingName == memberName).PropertyName!;
                var result = new ValidationResult(error.Message.Replace(memberName, jsonName), [jsonName]);
                throw new ValidationException(result, error.ValidationAttribute, value);
            }
        }
    }
}
