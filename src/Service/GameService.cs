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
    public required string Content { get; init; }
    /// <summary>Where it keeps what it learns; nothing outlives the process if left out.</summary>
    public string? Data { get; init; }
    /// <summary>Where it keeps documents; in a file of the data if left out.</summary>
    public Documents? Documents { get; init; }
    /// <summary>What time it is for the service.</summary>
    public Func<DateTimeOffset> Now { get; init; } = static () => DateTimeOffset.UtcNow;
    public int? Seed { get; init; }
    /// <summary>Whether it lives in a game's own process, for one player.</summary>
    public bool IsAlone { get; init; }
    /// <summary>Takes each row that a game reports, with its table. A file a day takes them if left out.</summary>
    public Action<string, JObject>? Rows { get; init; }
    /// <summary>How many bytes those files may take together.</summary>
    public long RoomForRows { get; init; } = 3L << 30;
    /// <summary>Takes a line about each call that can't be answered.</summary>
    public Action<string> Log { get; init; } = static _ => { };
    /// <summary>Takes those about calls that are refused, of which anybody can make many; the log if left out.</summary>
    public Action<string>? Refusals { get; init; }
}

/// <summary>
/// Everything that the game asks of a server. It is plain code: the game reaches it in its own process, and a web server can
/// put it before many players. A new endpoint is a method that <see cref="Add"/> is told of; those of one feature stand
/// together in a file of <c>Endpoints</c>.
/// </summary>
public sealed class GameService : IDisposable
{
    /// <summary>In letters. No player has more to say.</summary>
    public const int LongestCall = 64 * 1024;
    private const int LongestRow = 16 * 1024, LongestRefusal = 300;

    private static readonly JsonSerializerSettings strict = new() { MissingMemberHandling = MissingMemberHandling.Error, ContractResolver = new Checked() };

    private readonly Dictionary<string, Func<Call, Answer>> endpoints = [];
    private readonly ServiceOptions options;
    private readonly List<Action> sources = [];
    private readonly RowFiles? rows;
    /// <summary>The slip that the log names since something could be read.</summary>
    private string? said;

    public GameService(ServiceOptions options)
    {
        this.options = options;
        if (options.Data is { } folder)
        {
            Directory.CreateDirectory(folder);
            rows = new(folder, options.RoomForRows, options.Log);
        }
        Documents = options.Documents ?? new FileDocuments(options.Data is { } home ? Path.Combine(home, "service.db") : null, options.IsAlone);
        Players = new(Documents);
        Chance = options.Seed is { } seed ? new Random(seed) : Random.Shared;
        TimeEndpoints.AddTo(this);
        DictionaryEndpoints.AddTo(this);
        ActivityEndpoints.AddTo(this);
        RowEndpoints.AddTo(this);
        ConfigEndpoints.AddTo(this);
        PlayerEndpoints.AddTo(this);
        var tournaments = TournamentEndpoints.AddTo(this);
        OfferEndpoints.AddTo(this);
        Computers.AddTo(this, FriendEndpoints.AddTo(this), tournaments);
        Winnings.AddTo(this);
        SaveEndpoints.AddTo(this);
        TransferEndpoints.AddTo(this);
        RankingEndpoints.AddTo(this);
        CodeEndpoints.AddTo(this);
        TileEndpoints.AddTo(this);
        BundleEndpoints.AddTo(this);
    }

    public Documents Documents { get; }
    public Players Players { get; }
    public DateTimeOffset Now => options.Now();
    public bool IsAlone => options.IsAlone;
    public Random Chance { get; }

    /// <summary>What goes wrong, by path as in <see cref="Add"/>; "" for all paths.</summary>
    public Dictionary<string, Fault> Faults { get; } = [];

    /// <param name="path">Whole, or with a star for its last name.</param>
    public void Add(string method, string path, Func<Call, Answer> answer) => endpoints.Add($"{method} {path}", answer);

    /// <summary>A file of the content. The name must come from the service itself, never from a call.</summary>
    public string Content(string name) => Path.Combine(options.Content, name);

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
            throw new FormatException($"{(nothing.Type == JTokenType.Null ? "null can't stand there" : "A value is missing there")}. {Place(nothing)}");
        using var reader = new JsonTextReader(new StringReader(text));
        try { return JsonSerializer.Create(strict).Deserialize<T>(reader); }
        catch (ValidationException error)
        {
            // The reader stands at the end of what the number is in. One that was left out has no place of its own.
            var around = all.SelectToken(reader.Path)!;
            throw new FormatException($"{error.Message} {Place(around[error.ValidationResult.MemberNames.First()] ?? around)}", error);
        }
    });

    /// <summary>What stands between two commas, too.</summary>
    private static bool IsNothing(JToken part) =>
        part.Type == JTokenType.Undefined || (part.Type == JTokenType.Null && !part.Path.StartsWith(Segments.Changes, StringComparison.Ordinal));

    /// <summary>Where a slip is, in the words in which the reader tells of its own.</summary>
    public static string Place(JToken part) => $"Path '{part.Path}', line {((IJsonLineInfo)part).LineNumber}.";

    /// <summary>What one of them says.</summary>
    /// <exception cref="InvalidDataException">Names the file that can't be read.</exception>
    public T Read<T>(string name, Func<string, T?> read) where T : class
    {
        try { return read(File.ReadAllText(Content(name))) ?? throw new FormatException("it is empty"); }
        catch (Exception error) { throw new InvalidDataException($"{Path.GetFullPath(Content(name))} can't be read: {error.Message}", error); }
    }

    /// <summary>Keeps a row that a game has reported.</summary>
    internal void Keep(string table, JObject row)
    {
        if (options.Rows is { } take) take(table, row);
        else if (rows is not null)
        {
            var line = Private.Masked(new() { ["time"] = Now.UtcDateTime, ["row"] = table, ["with"] = row }).ToString(Formatting.None);
            if (line.Length > LongestRow) throw new BadCallException("No row is so long");
            rows.Add(Now, line);
        }
    }

    /// <summary>What becomes of some files of the content: made once, and again when one of them has changed or a new day has begun.</summary>
    public Func<T> Made<T>(Func<T> make, params string[] names)
    {
        Product<T>? made = null;
        sources.Add(() => Get());
        return Get;

        T Get()
        {
            // What can't be reached counts as changed, and the log names it.
            var from = Array.ConvertAll(names, name => File.Exists(Content(name)) ? File.GetLastWriteTimeUtc(Content(name)) : default)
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
                    $"{string.Join(" or ", names.Select(name => Path.GetFullPath(Content(name))))} can't be used: {error.Message}", error);
                if (made is null) throw fault;
                // Several read the same file.
                if (said != fault.Message) options.Log(said = fault.Message);
                // The last good one holds until the files change again, or the store is back.
                made = made with { From = error is DbException or NoRoomException ? [] : from };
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
    public async Task<Answer> Ask(Call call, CancellationToken limit = default)
    {
        var fault = Faults.GetValueOrDefault(call.Path) ?? Faults.GetValueOrDefault(call.Folder) ?? Faults.GetValueOrDefault("");
        return fault is null ? Respond(call) : await fault.Spoil(() => Respond(call), limit);
    }

    /// <summary>The same for a request of the framework's web client, without a network.</summary>
    public async Task<HttpResponseMessage> Send(HttpRequestMessage request, CancellationToken limit)
    {
        var body = request.Content is { } content ? await content.ReadAsStringAsync(limit) : "";
        var answer = await Ask(
            new(request.Method.Method, request.RequestUri!.AbsolutePath, request.RequestUri.Query, body)
            {
                Address = request.RequestUri.GetLeftPart(UriPartial.Authority), Authorization = $"{request.Headers.Authorization}",
            }, limit);
        return new((HttpStatusCode)answer.Status)
        {
            Content = new ByteArrayContent(answer.Bytes) { Headers = { ContentType = new MediaTypeHeaderValue(answer.Type) } },
        };
    }

    public void Dispose() => Documents.Dispose();

    private Answer Respond(Call call)
    {
        if (call.Body.Length > LongestCall) return Refuse(call, "It is too long", 413);
        if (!endpoints.TryGetValue($"{call.Method} {call.Path}", out var answer)
            && !endpoints.TryGetValue($"{call.Method} {call.Folder}", out answer)) return Answer.NotFound;
        try { return answer(call); }
        catch (BadCallException error) { return Refuse(call, error.Message, 400, error.Said); }
        catch (StrangerException error) { return Refuse(call, error.Message, 401, error.Message); }
        catch (NoRoomException error)
        {
            options.Log($"{call.Method} {call.Path} failed: {error.Message}");
            return Answer.Text("The service can't keep anything now", 503);
        }
        catch (Exception error)
        {
            options.Log($"{call.Method} {call.Path} failed: {error}");
            return Answer.Text("The service failed", 500);
        }
    }

    /// <summary>What is asked is the asker's own fault. The log has a short line about it, since anybody can write one.</summary>
    public Answer Refuse(Call call, string why, int status, string said = "This can't be answered")
    {
        var line = $"{call.Method} {call.Path} was refused: {why}".ReplaceLineEndings(" ");
        (options.Refusals ?? options.Log)(line.Length > LongestRefusal ? line[..LongestRefusal] : line);
        return Answer.Text(said, status);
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
