using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>
/// Sends the game's configuration: the files that ship with the game, changed by "config.json". Games cache a downloaded file forever, so its
/// address contains a hash of the content.
/// </summary>
internal static class ConfigEndpoints
{
    private const string ChangesFile = "config.json";
    private const string MainFile = "../AdsConfig.json";
    private const string SegmentsFile = "../config/segments.json";
    private const string SettingsFile = "../config/settings.json";
    private const string SiblingFile = "sibling.json";

    private const string SegmentPath = "/segments/", SegmentKeyPrefix = "segment/";

    // The top-level keys in "config.json".
    private const string MainPart = "main", SegmentsPart = "segments", WordsPart = "words";

    public static void AddTo(GameService service)
    {
        AddMainConfigurations(service);
        AddCollectedWords(service);
        AddSiblingGame(service);
        AddSegments(service);
    }

    /// <summary>Adds the endpoint that sends a configuration. The form field "ver" says which one: the main one, or that of a game mode.</summary>
    private static void AddMainConfigurations(GameService service)
    {
        var getMain = service.CacheUntilChanged(() =>
        {
            var config = Read(service, MainFile);
            if (ReadChanges(service)[MainPart] is JObject changes) Segments.Merge((JObject)config["data"]!, changes);
            return ServiceResponse.Json(config);
        }, MainFile, ChangesFile);
        var getHalloween = HolidayEndpoints.CreateHandler(service);
        var getPostcards = PostcardEndpoints.CreateHandler(service);
        var getGardens = GardenEndpoints.CreateHandler(service);
        service.AddEndpoint("POST", "/api/glyphFair/initConfig", request => request.GetFormField("ver") switch
        {
            HolidayEndpoints.Version => getHalloween(),
            PostcardEndpoints.Version => getPostcards(),
            GardenEndpoints.Version => getGardens(request),
            _ => getMain(),
        });
    }

    /// <summary>Adds the endpoint with the settings for collecting the words that players try.</summary>
    private static void AddCollectedWords(GameService service)
    {
        var getWords = service.CacheUntilChanged(() => DataResponse.From(ReadChanges(service)[WordsPart]), ChangesFile);
        service.AddEndpoint("GET", "/api/glyphFair/getListWordInit", _ => getWords());
    }

    /// <summary>Adds the endpoint that sends the advertisement for another game.</summary>
    private static void AddSiblingGame(GameService service)
    {
        var getSibling = service.CacheUntilChanged(() => ServiceResponse.Json(service.Read<PushAppConfig>(SiblingFile)), SiblingFile);
        service.AddEndpoint("POST", PushAppConfig.Path, _ => getSibling());
    }

    /// <summary>Adds two endpoints: one lists the segments, which are groups of players, and one sends the configuration of a segment.</summary>
    private static void AddSegments(GameService service)
    {
        var getSegments = service.CacheUntilChanged(() => new SegmentFiles(service), SegmentsFile, ChangesFile, SettingsFile);
        service.AddEndpoint("POST", "/api/glyphFair/initConfigV4", request => getSegments().CreateList(request.BaseAddress));
        service.AddEndpoint("GET", SegmentPath + "*", request =>
        {
            if (getSegments().Find(request.LastSegment) is { } current) return current;
            // The game has requested an older file, so look for it in the store. The game may have received the file's address from another server,
            // or before the configuration changed.
            var stored = service.Documents.Get<string>(SegmentKeyPrefix + request.LastSegment);
            return stored is null ? ServiceResponse.NotFound : new(200, Encoding.ASCII.GetBytes(stored), "text/plain");
        });
    }

    /// <summary>Reads the changes to the game's configuration. Unknown names are errors.</summary>
    /// <param name="shippedSegments">The segments that ship with the game. If given, changes to any other segment are errors, too.</param>
    private static JObject ReadChanges(GameService service, JObject? shippedSegments = null) => service.Read(ChangesFile, text =>
    {
        var changes = Segments.Parse(text, service.Now.DateTime);
        CheckParts(changes, MainPart, SegmentsPart, WordsPart);
        if (shippedSegments is not null && changes[SegmentsPart] is JObject segmentChanges)
            CheckParts(segmentChanges, [Segments.Everybody, .. Segments.GetTags(shippedSegments)]);
        return changes;
    });

    /// <exception cref="FormatException">A property has an unknown name, or its value isn't an object.</exception>
    private static void CheckParts(JObject parts, params string[] knownNames)
    {
        foreach (var part in parts.Properties())
        {
            if (part.Name.Split(' ').Except(knownNames).Any())
                throw new FormatException($"\"{part.Name}\" is unknown here. {GameService.DescribeLocation(part)}");
            if (part.Value is not JObject) throw new FormatException($"\"{part.Name}\" has to be in braces. {GameService.DescribeLocation(part)}");
        }
    }

    private static JObject Read(GameService service, string name) => service.Read(name, text => Segments.Parse(text, service.Now.DateTime));

    /// <summary>The encrypted configuration files of all segments, which are groups of players.</summary>
    private sealed class SegmentFiles
    {
        private readonly string cipherKey;
        private readonly Dictionary<string, byte[]> filesByName = [];
        private readonly List<(string EncryptedTag, string FileName)> segments = [];
        private (string Address, ServiceResponse Response)? cachedList;

        public SegmentFiles(GameService service)
        {
            cipherKey = $"{Read(service, SettingsFile)["DesServerKey"]}";
            var shipped = Read(service, SegmentsFile);
            var changes = ReadChanges(service, shipped)[SegmentsPart] as JObject ?? [];
            foreach (var tag in Segments.GetTags(shipped))
            {
                var text = Segments.CreateConfiguration(tag, shipped, changes).ToString(Formatting.None);
                var name = $"{tag}-{DataResponse.ComputeHash(text)}.txt";
                var encrypted = Encrypt(text);
                filesByName[name] = Encoding.ASCII.GetBytes(encrypted);
                if (!service.IsInProcess) service.Documents.SetUnlimited(SegmentKeyPrefix + name, encrypted);
                segments.Add((Encrypt(tag), name));
            }
        }

        public ServiceResponse? Find(string name) => filesByName.TryGetValue(name, out var file) ? new(200, file, "text/plain") : null;

        /// <summary>Creates the response that lists all segments with the addresses of their configurations.</summary>
        /// <param name="baseAddress">The address at which the game reaches the service. The response is cached until a game uses another address.</param>
        public ServiceResponse CreateList(string baseAddress)
        {
            lock (filesByName)
            {
                if (cachedList is { } cached && cached.Address == baseAddress) return cached.Response;
                var records = segments.Select(segment => new NetBusinessLevel
                {
                    userLevel = segment.EncryptedTag, initUrl = Encrypt(baseAddress + SegmentPath + segment.FileName),
                });
                var response = DataResponse.From(new NetConfigData { groupId = "A", records = [.. records] });
                cachedList = (baseAddress, response);
                return response;
            }
        }

        private string Encrypt(string text) => Cipher.Encrypt(cipherKey, text, PaddingMode.Zeros);
    }
}
