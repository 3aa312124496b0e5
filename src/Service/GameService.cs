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
    /// <summary>The folder "content/service".</summary>
    public required string ContentFolder { get; init; }

    /// <summary>Where documents and reported rows are stored. If null, they are lost when the process ends.</summary>
    public string? DataFolder { get; init; }

    /// <summary>Stores the documents. If null, they are kept in a file in <see cref="DataFolder"/>.</summary>
    public DocumentStore? Documents { get; init; }

    /// <summary>The service's clock.</summary>
    public Func<DateTimeOffset> Now { get; init; } = static () => DateTimeOffset.UtcNow;

    /// <summary>Whether the service runs in a game's own process, for a single player.</summary>
    public bool IsInProcess { get; init; }

    /// <summary>Receives each row that a game reports, with the name of its table. If null, rows are written to one file per day.</summary>
    public Action<string, JObject>? SaveReportRow { get; init; }

    /// <summary>The maximum size of all files with reported rows, in bytes.</summary>
    public long MaxReportBytes { get; init; } = 3L << 30;

    public Action<string> Log { get; init; } = static _ => { };

    /// <summary>Receives a line for each rejected request. Anybody can cause many of them. If null, they go to <see cref="Log"/>.</summary>
    public Action<string>? LogRejectedRequest { get; init; }
}

/// <summary>
/// Handles all requests that the game sends to a server. It doesn't depend on a web server: the game can use it in its own process, and
/// the Server project makes it available to many players. Each endpoint is registered with <see cref="AddEndpoint"/>; those of one feature are
/// in one class.
/// </summary>
public sealed class GameService : IDisposable
{
    /// <summary>The maximum length of a request's body, in characters. No honest game sends that much.</summary>
    public const int MaxRequestLength = 64 * 1024;

    private const int MaxRowLength = 16 * 1024, MaxRejectionLogLength = 300;

    /// <summary>For reading the service's own files: unknown names are errors, and so are values that break the validation attributes.</summary>
    private static readonly JsonSerializerSettings StrictSettings = new()
    {
        MissingMemberHandling = MissingMemberHandling.Error, ContractResolver = new ValidatingContractResolver(),
    };

    private readonly Dictionary<string, Func<ServiceRequest, object>> endpoints = [];
    private readonly ServiceOptions options;

    /// <summary>The actions that refresh the values of <see cref="CacheUntilChanged{T}"/>.</summary>
    private readonly List<Action> cacheRefreshers = [];

    private readonly ReportRowFiles? reportRowFiles;

    /// <summary>The latest error in the content, so that it is logged only once. Null after content could be read again.</summary>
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

    /// <summary>Errors that tests have requested, by path as in <see cref="AddEndpoint"/>. The path "" stands for all requests.</summary>
    public Dictionary<string, Fault> Faults { get; } = [];

    /// <param name="path">The full path, or one with "*" in place of the last segment.</param>
    /// <param name="handler">Returns a <see cref="ServiceResponse"/>, or any other object to send as JSON.</param>
    public void AddEndpoint(string method, string path, Func<ServiceRequest, object> handler) => endpoints.Add($"{method} {path}", handler);

    /// <summary>Adds an endpoint that test builds of the game reach under a path of their own. They get the same response.</summary>
    public void AddEndpointWithTestPath(string method, string path, Func<ServiceRequest, object> handler)
    {
        AddEndpoint(method, path, handler);
        AddEndpoint(method, path + "Test", handler);
    }

    /// <summary>Returns the path of a content file. The name must never come from a request.</summary>
    public string GetContentPath(string name) => Path.Combine(options.ContentFolder, name);

    /// <summary>
    /// Reads a JSON file that belongs to the service alone, and rejects typing errors in it: unknown names, values out of their range,
    /// missing values, and null. Only below "Changes" null is allowed, because there it removes a value.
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

    /// <summary>Returns the path and the line in the format that the JSON library uses in its own error messages.</summary>
    public static string DescribeLocation(JToken token) => $"Path '{token.Path}', line {((IJsonLineInfo)token).LineNumber}.";

    /// <summary>Stores a row that a game has reported, without personal data.</summary>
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
    /// Returns a function that caches what <paramref name="create"/> returns. The value is created again when one of the content files has
    /// changed or a new day has begun. If that fails, the error is logged and the previous value stays in use.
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
                // Invalid content is only read again after another change. If the store has failed, the next call tries again.
                var isStoreError = error is DbException or StorageFullException;
                cached = cached with { SourceTimes = isStoreError ? [] : sourceTimes };
            }
            return cached.Value;
        }
    }

    /// <summary>Reads all content that has changed. At the start, this finds errors before the first player connects.</summary>
    /// <exception cref="InvalidDataException">A file can't be read. The message has its path.</exception>
    public void CheckContent()
    {
        foreach (var refresh in cacheRefreshers) refresh();
    }

    /// <exception cref="IOException">A test has requested a lost connection in <see cref="Faults"/>.</exception>
    public async Task<ServiceResponse> Handle(ServiceRequest request, CancellationToken cancellation = default)
    {
        var fault = Faults.GetValueOrDefault(request.Path) ?? Faults.GetValueOrDefault(request.WildcardPath) ?? Faults.GetValueOrDefault("");
        return fault is null ? Respond(request) : await fault.Apply(() => Respond(request), cancellation);
    }

    /// <summary>Handles a request of an <see cref="HttpClient"/> without a network.</summary>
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

    /// <summary>Returns an error response to an invalid request. The line in the log is short, because clients can cause many of them.</summary>
    /// <param name="reason">For the log only.</param>
    public ServiceResponse Reject(ServiceRequest request, string reason, int status, string responseText = "This can't be answered")
    {
        var line = $"{request.Method} {request.Path} was rejected: {reason}".ReplaceLineEndings(" ");
        (options.LogRejectedRequest ?? options.Log)(line.Length > MaxRejectionLogLength ? line[..MaxRejectionLogLength] : line);
        return ServiceResponse.Text(responseText, status);
    }

    public void Dispose() => Documents.Dispose();

    /// <summary>Returns when each file was last changed, and the current day. A missing file has the default time, so it counts as changed.</summary>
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

    /// <summary>Logs an error unless it was the last one, because several cached values can depend on the same file.</summary>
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
            // The reader has just read the object with the invalid value. If that value was left out, the location is the object's.
            var invalidObject = root.SelectToken(reader.Path)!;
            var location = invalidObject[error.ValidationResult.MemberNames.First()] ?? invalidObject;
            throw new FormatException($"{error.Message} {DescribeLocation(location)}", error);
        }
    }

    /// <summary>Whether this is a forbidden null, or the gap between two commas, which the parser reads as undefined.</summary>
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

    /// <param name="SourceTimes">The result of <see cref="GetSourceTimes"/> when the value was created.</param>
    private sealed record CachedValue<T>(T Value, DateTime[] SourceTimes);

    /// <summary>Checks the validation attributes of every object that was read.</summary>
    private sealed class ValidatingContractResolver : DefaultContractResolver
    {
        protected override JsonObjectContract CreateObjectContract(Type type)
        {
            var contract = base.CreateObjectContract(type);
            contract.OnDeserializedCallbacks.Add((value, _) => Validate(value, contract));
            return contract;
        }

        /// <exception cref="ValidationException">A value is invalid. The error names the property as the file does.</exception>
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
