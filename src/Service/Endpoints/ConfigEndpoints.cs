using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>
/// The game's configuration: what ships with it, changed by "config.json". A segment's file is named after what is in it, since a
/// game keeps what it got from an address for good.
/// </summary>
internal static class ConfigEndpoints
{
    private const string Changes = "config.json", Main = "../AdsConfig.json", Shipped = "../config/segments.json",
        Settings = "../config/settings.json", Sibling = "sibling.json";
    private const string Folder = "/segments/", Kept = "segment/";

    public static void AddTo(GameService service)
    {
        var main = service.CacheUntilChanged(() =>
        {
            var config = Read(service, Main);
            if (ReadChanges(service)["main"] is JObject changes) Segments.Merge((JObject)config["data"]!, changes);
            return ServiceResponse.Json(config);
        }, Main, Changes);
        var (halloween, postcards, gardens) = (HolidayEndpoints.CreateHandler(service), PostcardEndpoints.CreateHandler(service), GardenEndpoints.CreateHandler(service));
        service.Add("POST", "/api/glyphFair/initConfig", call => call.GetFormField("ver") switch
        {
            HolidayEndpoints.Version => halloween(),
            PostcardEndpoints.Version => postcards(),
            GardenEndpoints.Version => gardens(call),
            _ => main(),
        });

        var words = service.CacheUntilChanged(() => DataResponse.From(ReadChanges(service)["words"]), Changes);
        service.Add("GET", "/api/glyphFair/getListWordInit", _ => words());

        var sibling = service.CacheUntilChanged(() => ServiceResponse.Json(service.Read<PushAppConfig>(Sibling)), Sibling);
        service.Add("POST", PushAppConfig.Path, _ => sibling());

        var segments = service.CacheUntilChanged(() => new SegmentFiles(service), Shipped, Changes, Settings);
        service.Add("POST", "/api/glyphFair/initConfigV4", call => segments().List(call.BaseAddress));
        // Another server may have given out the address, or this one before its configuration changed.
        service.Add("GET", Folder + "*", call => segments().Get(call.LastSegment) ?? service.Documents.Get<string>(Kept + call.LastSegment) switch
        {
            { } file => new(200, Encoding.ASCII.GetBytes(file), "text/plain"),
            null => ServiceResponse.NotFound,
        });
    }

    /// <param name="segments">Those that there are, for who reads what changes in them.</param>
    private static JObject ReadChanges(GameService service, JObject? segments = null) => service.Read(Changes, text =>
    {
        var changes = Segments.Read(text, service.Now.DateTime);
        Look(changes, "main", "segments", "words");
        if (segments is not null && changes["segments"] is JObject changed) Look(changed, [Segments.Everybody, .. Segments.GetTags(segments)]);
        return changes;

        static void Look(JObject parts, params string[] names)
        {
            foreach (var part in parts.Properties())
            {
                if (part.Name.Split(' ').Except(names).Any()) throw new FormatException($"Nothing is called \"{part.Name}\". {GameService.DescribeLocation(part)}");
                if (part.Value is not JObject) throw new FormatException($"\"{part.Name}\" has to be in braces. {GameService.DescribeLocation(part)}");
            }
        }
    });

    private static JObject Read(GameService service, string name) => service.Read(name, text => Segments.Read(text, service.Now.DateTime));

    /// <summary>The files of all segments, enciphered as the game expects them.</summary>
    private sealed class SegmentFiles
    {
        private readonly string key;
        private readonly Dictionary<string, byte[]> files = [];
        private readonly List<(string Tag, string File)> list = [];
        private (string Address, ServiceResponse Answer)? last;

        public SegmentFiles(GameService service)
        {
            key = $"{Read(service, Settings)["DesServerKey"]}";
            var shipped = Read(service, Shipped);
            var changes = ReadChanges(service, shipped)["segments"] as JObject ?? [];
            foreach (var tag in Segments.GetTags(shipped))
            {
                var text = Segments.CreateConfiguration(tag, shipped, changes).ToString(Newtonsoft.Json.Formatting.None);
                var name = $"{tag}-{DataResponse.ComputeHash(text)}.txt";
                var file = Hide(text);
                files[name] = Encoding.ASCII.GetBytes(file);
                if (!service.IsInProcess) service.Documents.SetUnlimited(Kept + name, file);
                list.Add((Hide(tag), name));
            }
        }

        public ServiceResponse? Get(string name) => files.TryGetValue(name, out var file) ? new(200, file, "text/plain") : null;

        public ServiceResponse List(string address)
        {
            lock (files)
            {
                // As a rule everybody comes by the same address.
                if (last is { } known && known.Address == address) return known.Answer;
                var records = list.Select(segment => new NetBusinessLevel { userLevel = segment.Tag, initUrl = Hide(address + Folder + segment.File) });
                var answer = DataResponse.From(new NetConfigData { groupId = "A", records = [.. records] });
                last = (address, answer);
                return answer;
            }
        }

        private string Hide(string text) => Cipher.Encrypt(key, text, PaddingMode.Zeros);
    }
}
