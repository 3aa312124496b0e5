using System.ComponentModel.DataAnnotations;
using System.Data.Common;
using System.Net;
using System.Net.Http.Headers;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;
using Quillet.Service.Endpoints;

namespace Quillet.Service;

/// <summary>How a service is set up.</summary>
public sealed record ServiceOptions
{
    /// <summary>Where the files lie from which it answers.</summary>
    public required string ContentFolder { get; init; }
    /// <summary>Where it keeps what it learns; nothing outlives the process if left out.</summary>
    public string? DataFolder { get; init; }
    /// <summary>Where it keeps documents; in a file of the data if left out.</summary>
    public DocumentStore? Documents { get; init; }
    /// <summary>What time it is for the service.</summary>
    public Func<DateTimeOffset> Now { get; init; } = static () => DateTimeOffset.UtcNow;
    public int? Seed { get; init; }
    /// <summary>Whether it lives in a game's own process, for one player.</summary>
    public bool IsInProcess { get; init; }
    /// <summary>Takes each row that a game reports, with its table. A file a day takes them if left out.</summary>
    public Action<string, JObject>? SaveReportRow { get; init; }
    /// <summary>How many bytes those files may take together.</summary>
    public long MaxReportBytes { get; init; } = 3L << 30;
    /// <summary>Takes a line about each call that can't be answered.</summary>
    public Action<string> Log { get; init; } = static _ => { };
    /// <summary>Takes those about calls that are refused, of which anybody can make many; the log if left out.</summary>
    public Action<string>? LogRejectedRequest { get; init; }
}

/// <summary>
/// Everything that the game asks of a server. It is plain code: the game reaches it in its own process, and a web server can
/// put it before many players. A new endpoint is a method that <see cref="Add"/> is told of; those of one feature stand
/// together in a file of <c>Endpoints</c>.
/// </summary>
public sealed class GameService : IDisposable
{
    /// <summary>In letters. No player has more to say.</summary>
    public const int MaxRequestLength = 64 * 1024;
    private const int LongestRow = 16 * 1024, LongestRefusal = 300;

    private static readonly JsonSerializerSettings strict = new() { MissingMemberHandling = MissingMemberHandling.Error, ContractResolver = new Checked() };

    private readonly Dictionary<string, Func<ServiceRequest, ServiceResponse>> endpoints = [];
    private readonly ServiceOptions options;
    private readonly List<Action> sources = [];
    private readonly ReportRowFiles? rows;
    /// <summary>The slip that the log names since something could be read.</summary>
    private string? said;

    public GameService(ServiceOptions options)
    {
        this.options = options;
        if (options.DataFolder is { } folder)
        {
            Directory.CreateDirectory(folder);
            rows = new(folder, options.MaxReportBytes, options.Log);
        }
        Documents = options.Documents ?? new SqliteDocumentStore(options.DataFolder is { } home ? Path.Combine(home, "service.db") : null, options.IsInProcess);
        Players = new(Documents);
        Chance = options.Seed is { } seed ? new Random(seed) : Random.Shared;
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
    public Random Chance { get; }

    /// <summary>What goes wrong, by path as in <see cref="Add"/>; "" for all paths.</summary>
    public Dictionary<string, Fault> Faults { get; } = [];

    /// <param name="path">Whole, or with a star for its last name.</param>
    public void Add(string method, string path, Func<ServiceRequest, ServiceResponse> answer) => endpoints.Add($"{method} {path}", answer);

    /// <summary>A file of the content. The name must come from the service itself, never from a call.</summary>
    public string GetContentPath(string name) => Path.Combine(options.ContentFolder, name);

    /// <summary>
    /// What a file of the service's own says. A name that nobody reads is a slip, and what it means would count as left out; so is a number
    /// out of its range, and null where it doesn't take a name out.
    /// </summary>
    /// <exception cref="InvalidDataException">Names the file that can't be read.</exception>
    public T Read<T>(string name) where T : class => Read(name, static text =>
    {
        if (string.IsNullOrWhiteSpace(text)) return null;
        var all = JToken.Parse(text);
        if ((all as JContainer)?.Descendants().FirstOrDefault(IsNothing) is { } nothing)
            throw new FormatException($"{(nothing.Type == JTokenType.Null ? "null can't stand there" : "A value is missing there")}. {DescribeLocation(nothing)}");
        using var reader = new JsonTextReader(new StringReader(text));
        try { return JsonSerializer.Create(strict).Deserialize<T>(reader); }
        catch (ValidationException error)
        {
            // The reader stands at the end of what the number is in. One that was left out has no place of its own.
            var around = all.SelectToken(reader.Path)!;
            throw new FormatException($"{error.Message} {DescribeLocation(around[error.ValidationResult.MemberNames.First()] ?? around)}", error);
        }
    });

    /// <summary>What stands between two commas, too.</summary>
    private static bool IsNothing(JToken part) =>
        part.Type == JTokenType.Undefined || (part.Type == JTokenType.Null && !part.Path.StartsWith(Segments.Changes, StringComparison.Ordinal));

    /// <summary>Where a slip is, in the words in which the reader tells of its own.</summary>
    public static string DescribeLocation(JToken part) => $"Path '{part.Path}', line {((IJsonLineInfo)part).LineNumber}.";

    /// <summary>What one of them says.</summary>
    /// <exception cref="InvalidDataException">Names the file that can't be read.</exception>
    public T Read<T>(string name, Func<string, T?> read) where T : class
    {
        try { return read(File.ReadAllText(GetContentPath(name))) ?? throw new FormatException("it is empty"); }
        catch (Exception error) { throw new InvalidDataException($"{Path.GetFullPath(GetContentPath(name))} can't be read: {error.Message}", error); }
    }

    /// <summary>Keeps a row that a game has reported.</summary>
    internal void SaveReportRow(string table, JObject row)
    {
        if (options.SaveReportRow is { } take) take(table, row);
        else if (rows is not null)
        {
            var line = PersonalData.Mask(new() { ["time"] = Now.UtcDateTime, ["row"] = table, ["with"] = row }).ToString(Formatting.None);
            if (line.Length > LongestRow) throw new BadRequestException("No row is so long");
            rows.Add(Now, line);
        }
    }

    /// <summary>What becomes of some files of the content: made once, and again when one of them has changed or a new day has begun.</summary>
    public Func<T> CacheUntilChanged<T>(Func<T> make, params string[] names)
    {
        Product<T>? made = null;
        sources.Add(() => Get());
        return Get;

        T Get()
        {
            // What can't be reached counts as changed, and the log names it.
            var from = Array.ConvertAll(names, name => File.Exists(GetContentPath(name)) ? File.GetLastWriteTimeUtc(GetContentPath(name)) : default)
                .Append(Now.Date).ToArray();
            if (made is { } known && known.From.AsSpan().SequenceEqual(from)) return known.Value;
            try
            {
                made = new(make(), from);
                said = null;
            }
            catch (Exception error)
            {
                var fault = error as InvalidDataException ?? new(
                    $"{string.Join(" or ", names.Select(name => Path.GetFullPath(GetContentPath(name))))} can't be used: {error.Message}", error);
                if (made is null) throw fault;
                // Several read the same file.
                if (said != fault.Message) options.Log(said = fault.Message);
                // The last good one holds until the files change again, or the store is back.
                made = made with { From = error is DbException or StorageFullException ? [] : from };
            }
            return made.Value;
        }
    }

    /// <summary>Reads everything from which it answers, so that a fault is found before the first player comes.</summary>
    /// <exception cref="InvalidDataException">Names the file that can't be read.</exception>
    public void CheckContent()
    {
        foreach (var read in sources) read();
    }

    /// <exception cref="IOException">The connection was cut off, as was ordered.</exception>
    public async Task<ServiceResponse> Handle(ServiceRequest call, CancellationToken limit = default)
    {
        var fault = Faults.GetValueOrDefault(call.Path) ?? Faults.GetValueOrDefault(call.WildcardPath) ?? Faults.GetValueOrDefault("");
        return fault is null ? Respond(call) : await fault.Apply(() => Respond(call), limit);
    }

    /// <summary>The same for a request of the framework's web client, without a network.</summary>
    public async Task<HttpResponseMessage> Send(HttpRequestMessage request, CancellationToken limit)
    {
        var body = request.Content is { } content ? await content.ReadAsStringAsync(limit) : "";
        var answer = await Handle(
            new(request.Method.Method, request.RequestUri!.AbsolutePath, request.RequestUri.Query, body)
            {
                BaseAddress = request.RequestUri.GetLeftPart(UriPartial.Authority), Authorization = $"{request.Headers.Authorization}",
            }, limit);
        return new((HttpStatusCode)answer.Status)
        {
            Content = new ByteArrayContent(answer.Bytes) { Headers = { ContentType = new MediaTypeHeaderValue(answer.ContentType) } },
        };
    }

    public void Dispose() => Documents.Dispose();

    private ServiceResponse Respond(ServiceRequest call)
    {
        if (call.Body.Length > MaxRequestLength) return Reject(call, "It is too long", 413);
        if (!endpoints.TryGetValue($"{call.Method} {call.Path}", out var answer)
            && !endpoints.TryGetValue($"{call.Method} {call.WildcardPath}", out answer)) return ServiceResponse.NotFound;
        try { return answer(call); }
        catch (BadRequestException error) { return Reject(call, error.Message, 400, error.ResponseText); }
        catch (UnauthorizedRequestException error) { return Reject(call, error.Message, 401, error.Message); }
        catch (StorageFullException error)
        {
            options.Log($"{call.Method} {call.Path} failed: {error.Message}");
            return ServiceResponse.Text("The service can't keep anything now", 503);
        }
        catch (Exception error)
        {
            options.Log($"{call.Method} {call.Path} failed: {error}");
            return ServiceResponse.Text("The service failed", 500);
        }
    }

    /// <summary>What is asked is the asker's own fault. The log has a short line about it, since anybody can write one.</summary>
    public ServiceResponse Reject(ServiceRequest call, string why, int status, string said = "This can't be answered")
    {
        var line = $"{call.Method} {call.Path} was refused: {why}".ReplaceLineEndings(" ");
        (options.LogRejectedRequest ?? options.Log)(line.Length > LongestRefusal ? line[..LongestRefusal] : line);
        return ServiceResponse.Text(said, status);
    }

    private sealed record Product<T>(T Value, DateTime[] From);

    /// <summary>Everything keeps to the rules that stand at its name.</summary>
    private sealed class Checked : DefaultContractResolver
    {
        protected override JsonObjectContract CreateObjectContract(Type type)
        {
            var contract = base.CreateObjectContract(type);
            contract.OnDeserializedCallbacks.Add(static (made, _) => Validator.ValidateObject(made, new(made), validateAllProperties: true));
            return contract;
        }
    }
}
