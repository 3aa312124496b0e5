using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>Reads the configuration files that ship with the game, and "config.json", in which the operator can change them.</summary>
internal static class ConfigFiles
{
    public const string ChangesFile = "config.json";

    // The top-level keys in "config.json".
    public const string MainPart = "main", SegmentsPart = "segments", WordsPart = "words";

    /// <summary>Reads a file that ships with the game.</summary>
    public static JObject Read(GameService service, string name) => service.Content.Read(name, text => Segments.Parse(text, service.Now.DateTime));

    /// <summary>Reads the changes to the game's configuration. Unknown names are errors.</summary>
    /// <param name="shippedSegments">The segments that ship with the game. If given, changes to any other segment are errors, too.</param>
    public static JObject ReadChanges(GameService service, JObject? shippedSegments = null) => service.Content.Read(ChangesFile, text =>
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
                throw new FormatException($"\"{part.Name}\" is unknown here. {StrictJson.DescribeLocation(part)}");
            if (part.Value is not JObject) throw new FormatException($"\"{part.Name}\" has to be in braces. {StrictJson.DescribeLocation(part)}");
        }
    }
}
