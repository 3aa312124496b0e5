/*
 * Runs four searches over the game's folders and gathers their messages in one list, where an
 * empty list means that nothing is wrong. Names come from the level files, from JSON tables and
 * from string literals in the source code, and GetPath turns each of them into a PNG path under
 * content. The searches share no state, so their order only decides the order of the messages.
 * Sizes come from ReadSize, which opens the file and therefore has to follow a test that it
 * exists.
 */
using System.Buffers.Binary;
using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Quillet.Game;
using Quillet.Tools.Levels;

namespace Quillet.Tools.Check;

/// <summary>Checks that every picture exists which the map, the boards or the code load by name, and that it has a usable size.</summary>
internal sealed partial class PictureCheck : ContentCheck
{
    /// <summary>
    /// What follows this prefix in a url is a picture name for GetPath, without the extension.
    /// </summary>
    private const string UrlScheme = "content:";

    /// <summary>In pixels.</summary>
    private const int MinIconSize = 94;

    /// <summary>
    /// Backgrounds that have to be listed although their names can't be derived from the level
    /// files.
    /// </summary>
    private static readonly string[] OtherBackgrounds = ["butterfly_1_1"];

    /// <summary>The names under which the map's places have their pictures.</summary>
    private static IEnumerable<string> PictureNames =>
        LevelFiles.All.Select(static place => new WorldResLocation(place.World, place.Place).PictureName).Distinct();

    /// <summary>
    /// The spreads run all four searches before anything is returned, so a table that can't be read
    /// ends the whole check with an exception.
    /// </summary>
    public override IEnumerable<string> FindErrors(string root) =>
        [.. FindBackgroundErrors(root), .. FindIconErrors(root), .. FindBorderErrors(root), .. FindMissingPictures(root)];

    public override IEnumerable<string> GetSummary(string root) =>
        from folder in new[] { "background", "icons", "ui", "fonts" }
        let files = new DirectoryInfo(Path.Combine(root, "content", folder)).GetFiles("*.png")
        select $"{folder}: {files.Length} pictures, {files.Sum(file => file.Length) / 1e6:0.0} MB";

    private static IEnumerable<string> FindBackgroundErrors(string root)
    {
        // The anonymous object only gives the deserializer the shape of the rows; its values are
        // not used.
        var list = JsonConvert.DeserializeAnonymousType(File.ReadAllText(Path.Combine(root, "content", "config", "OnlineBGConfig.json")),
            new[] { new { id = 0, name = "", url = "" } })!;
        foreach (var repeated in list.CountBy(entry => entry.name).Where(entry => entry.Value > 1))
            yield return $"the background {repeated.Key} is listed twice";
        foreach (var repeated in list.CountBy(entry => entry.id).Where(entry => entry.Value > 1)) yield return $"two backgrounds have the id {repeated.Key}";
        // The scheme is tested first, so the slice is only taken from a url that is long enough.
        // For example, "content:background/a" leads to content/background/a.png.
        foreach (var entry in list.Where(entry => !entry.url.StartsWith(UrlScheme) || !File.Exists(GetPath(root, entry.url[UrlScheme.Length..]))))
            yield return $"the background {entry.name} leads to {entry.url}, which is missing";

        var effects = JsonConvert.DeserializeAnonymousType(File.ReadAllText(Path.Combine(root, "content", "config", "bgeffect.json")),
            new { ListEffect = new[] { new { LevelId = "", EffectName = "" } } })!;
        foreach (var effect in effects.ListEffect)
        {
            // LevelId holds the name of a background, not a number, so it is compared with the
            // names in the list.
            if (!list.Any(entry => entry.name == effect.LevelId)) yield return $"there is no background {effect.LevelId} for the effect {effect.EffectName}";
            if (!File.Exists(Path.Combine(root, "content", "bgeffect", effect.EffectName + ".json"))) yield return $"the effect {effect.EffectName} is missing";
        }

        var places = PictureNames.ToArray();
        var levels = Enumerable.Range(1, LevelFiles.GetLevelCount(0, 0)).Select(level => $"1_1_{level}");
        // Each place needs two backgrounds, its own name and the same with "_b", and each level of
        // the first place needs one, from 1_1_1 upwards. Except also drops duplicates, so a
        // missing name is reported once.
        string[] needed = [.. places, .. places.Select(place => place + "_b"), .. levels, .. OtherBackgrounds];
        foreach (var name in needed.Except(list.Select(entry => entry.name)))
            yield return $"the list of backgrounds lacks {name}";
    }

    private static IEnumerable<string> FindIconErrors(string root)
    {
        foreach (var place in PictureNames)
        {
            var name = $"icons/icon_{place}";
            // The size is only read when the file exists. The shorter side decides: 93 x 200 is
            // reported, 94 x 94 is not.
            if (!File.Exists(GetPath(root, name))) yield return $"{name} is missing";
            else if (ReadSize(GetPath(root, name)) is var (width, height) && Math.Min(width, height) < MinIconSize)
                yield return $"{name} is only {width} x {height}";
        }
    }

    private static IEnumerable<string> FindBorderErrors(string root)
    {
        var listed = JsonConvert.DeserializeObject<Dictionary<string, PictureInfo>>(File.ReadAllText(Path.Combine(root, "content", "pictures.json")))!;
        foreach (var (name, info) in listed)
        {
            if (!File.Exists(GetPath(root, name)))
            {
                yield return $"pictures.json lists {name}, which is missing";
                // Without a file there is no size to compare the borders with.
                continue;
            }
            var (width, height) = ReadSize(GetPath(root, name));
            // At least one pixel has to remain between opposite borders: with a width of 40,
            // borders of 20 and 20 are reported, and 20 and 19 pass. A picture whose border is
            // null has nothing to compare.
            if (info.Border is [var left, var top, var right, var bottom] && (left + right >= width || top + bottom >= height))
                yield return $"{name} is {width} x {height}: its borders leave nothing to stretch";
        }
    }

    /// <summary>
    /// Distinct works within one source file, so a missing picture that two files use is reported
    /// for both.
    /// </summary>
    private static IEnumerable<string> FindMissingPictures(string root) =>
        from file in Directory.EnumerateFiles(Path.Combine(root, "src"), "*.cs", SearchOption.AllDirectories)
        from name in PictureName().Matches(File.ReadAllText(file)).Select(match => match.Groups[1].Value).Distinct()
        where !File.Exists(GetPath(root, name))
        select $"{Path.GetFileName(file)} uses the picture {name}, which is missing";

    private static string GetPath(string root, string picture) => Path.Combine(root, "content", picture + ".png");

    /// <summary>Reads the size from the PNG's header, where it always has the same place.</summary>
    private static (int Width, int Height) ReadSize(string file)
    {
        // A PNG begins with 8 bytes of signature, then 4 for the length and 4 for the type of the
        // first chunk. Width and height follow at 16 and 20, with the high byte first, so 24 bytes
        // are enough. ReadExactly throws if the file is shorter.
        Span<byte> head = stackalloc byte[24];
        using var stream = File.OpenRead(file);
        stream.ReadExactly(head);
        return (BinaryPrimitives.ReadInt32BigEndian(head[16..]), BinaryPrimitives.ReadInt32BigEndian(head[20..]));
    }

    /// <summary>
    /// Only a whole literal in quotes matches, and the group leaves the quotes out. Names that are
    /// put together at run time, or that contain other characters such as capitals or underscores,
    /// are not found.
    /// </summary>
    [GeneratedRegex("\"(ui/[a-z0-9-]+)\"")]
    private static partial Regex PictureName();

    private sealed record PictureInfo(float Density, float[]? Border);
}
