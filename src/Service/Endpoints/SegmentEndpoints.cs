using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>Sends the configurations of the segments, which are groups of players. One endpoint lists them, and another one sends a single file.</summary>
internal static class SegmentEndpoints
{
    private const string SegmentsFile = "../config/segments.json", SettingsFile = "../config/settings.json";
    private const string StoredFileKeyPrefix = "segment/";

    public static void AddTo(GameService service)
    {
        var getFiles = service.Content.CacheUntilChanged(() => CreateFiles(service), SegmentsFile, ConfigFiles.ChangesFile, SettingsFile);
        service.AddEndpoint("POST", "/api/glyphFair/initConfigV4", request => getFiles().CreateList(request.BaseAddress));
        service.AddEndpoint("GET", SegmentFiles.Path + "*", request =>
        {
            if (getFiles().Find(request.LastSegment) is { } current) return current;
            // The game has requested an older file, so look for it in the store. The game may have received the file's address from another server,
            // or before the configuration changed.
            var stored = service.Documents.Get<string>(StoredFileKeyPrefix + request.LastSegment);
            return stored is null ? ServiceResponse.NotFound : ServiceResponse.Text(stored);
        });
    }

    /// <summary>Creates the files of all segments. A server also stores them, because games can request a file after it has changed.</summary>
    private static SegmentFiles CreateFiles(GameService service)
    {
        var cipherKey = $"{ConfigFiles.Read(service, SettingsFile)["DesServerKey"]}";
        var shipped = ConfigFiles.Read(service, SegmentsFile);
        var changes = ConfigFiles.ReadChanges(service, shipped)[ConfigFiles.SegmentsPart] as JObject ?? [];
        var files = new SegmentFiles(cipherKey);
        foreach (var tag in Segments.GetTags(shipped))
        {
            var configuration = Segments.CreateConfiguration(tag, shipped, changes).ToString(Formatting.None);
            var (name, encryptedText) = files.Add(tag, configuration);
            if (!service.IsInProcess) service.Documents.SetUnlimited(StoredFileKeyPrefix + name, encryptedText);
        }
        return files;
    }
}
