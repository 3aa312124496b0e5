using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Tools.Levels;

namespace Quillet.Tools.Check;

/// <summary>Checks the tables of the map, the bees and the milestones. The map ends at its first invalid row.</summary>
internal sealed class TableCheck : ContentCheck
{
    private const string Map = "LevelLoopConfig_Sheet1", Bees = "BeforeGameConfig_BeforeGameConfig", Milestones = "UserTrackConfig_Sheet1";

    /// <summary>The number of paths between the levels of a place. Path 0 has room for twelve levels, the others for eighteen.</summary>
    private const int PathCount = 6;

    /// <summary>The minimum contrast ratio of white letters to the colour of the wheel.</summary>
    private const double MinContrast = 3;

    public override IEnumerable<string> FindErrors(string root) => [.. FindMapErrors(root), .. FindBeeErrors(root), .. FindMilestoneErrors(root)];

    public override IEnumerable<string> GetSummary(string root) =>
        ReadRows(root, Map).Select(row => $"{row["ID"],2} {row["WorldName"],-16} from {row["UnLockMonth"]}");

    /// <summary>Returns how many levels the map has. Several worlds may use the same level files.</summary>
    public static int CountLevels(string root) =>
        ReadRows(root, Map).SelectMany(GetPlaces).Sum(static place => LevelFiles.GetLevelCount(place.World, place.Place));

    /// <summary>Finds wheel colours on which the white letters are hard to read.</summary>
    public static IEnumerable<string> FindWheelErrors(IEnumerable<string> colours) =>
        colours.Where(static colour => ParseColour(colour) is { } parsed && GetContrast(parsed) < MinContrast)
            .Select(static colour => $"white letters are hard to read on {colour}");

    private static IEnumerable<string> FindMapErrors(string root)
    {
        var rows = ReadRows(root, Map);
        // Until the game knows the server's date, only worlds with this month are open.
        if (rows.Count(row => GetText(row, "UnLockMonth") == "1970/1") < LevelFiles.WorldCount) yield return $"{Map}: some worlds are not open from the start";
        if (!rows.Select(ParseMonth).SequenceEqual(rows.Select(ParseMonth).Order())) yield return $"{Map}: the months don't ascend";
        foreach (var (index, row) in rows.Index())
            foreach (var error in FindWorldErrors(row, isFirst: index == 0)) yield return $"{Map}, row {row["ID"]}: {error}";
    }

    private static IEnumerable<string> FindWorldErrors(JObject row, bool isFirst)
    {
        if (ParseMonth(row) is null) yield return $"\"{row["UnLockMonth"]}\" is no month";
        if (GetText(row, "WorldName").Length is 0 or > 18) yield return "the name is missing or too long";

        var places = GetPlaces(row).ToArray();
        if (places.Length < LevelFiles.PlacesPerWorld) yield return "it has fewer than five places";
        if (places.Except(LevelFiles.All).Any()) yield return "it leads to levels that don't exist";
        if (places.Skip(isFirst ? 1 : 0).Contains((0, 0))) yield return "only the first place of all may have twelve levels";

        foreach (var column in new[] { "MidWorldPath", "LastWorldPath" })
        {
            var paths = GetList(row, column).Select(path => int.TryParse(path, CultureInfo.InvariantCulture, out var number) ? number : -1).ToArray();
            // Only the first place of the map has the short path.
            var placesWithShortPath = isFirst && column == "MidWorldPath" ? 1 : 0;
            if (paths.Length != LevelFiles.PlacesPerWorld || paths.Any(path => path is < 0 or >= PathCount)) yield return $"{column} doesn't name five paths";
            else if (paths.Skip(placesWithShortPath).Contains(0))
                yield return $"{column} uses the short path where eighteen levels are";
        }
        if (GetList(row, "CellType") is not { Length: LevelFiles.PlacesPerWorld } types || types.Any(type => type is not ("0" or "1")))
            yield return "CellType doesn't name five boards";
        var colours = GetList(row, "PanColor");
        if (colours.Length != LevelFiles.PlacesPerWorld) yield return "PanColor doesn't name five colours";
        foreach (var colour in colours.Append(GetText(row, "MapColor")).Where(colour => ParseColour(colour) is null)) yield return $"{colour} is no colour";
        foreach (var error in FindWheelErrors(colours)) yield return error;
    }

    private static IEnumerable<string> FindBeeErrors(string root)
    {
        var rows = ReadRows(root, Bees);
        if (rows.Length == 0) yield return $"{Bees} has no rows";
        foreach (var row in rows)
        {
            if (row["BeforeGame_RV_Rate"]?.Value<int>() is not (>= 0 and <= 100)) yield return $"{Bees}: the rate is no percentage";
            if (row["BeforeGame_RV_BeeCount"]?.Value<int>() is not > 0) yield return $"{Bees}: the number of bees must be positive";
        }
    }

    private static IEnumerable<string> FindMilestoneErrors(string root) =>
        from row in ReadRows(root, Milestones)
        where GetText(row, "EventName").Length == 0 || row["EventType"]!.Value<int>() is not (1 or 3 or 4) || row["TargetValue"]!.Value<int>() <= 0
        select $"{Milestones}, row {row["Id"]}: it can never be reached";

    /// <summary>Returns the places whose level files a world uses, in the same way as the map finds them.</summary>
    private static IEnumerable<(int World, int Place)> GetPlaces(JObject row) =>
        EnumeratePlaces(GetText(row, "StartIndex"), GetText(row, "EndIndex")).Take(LevelFiles.PlacesPerWorld);

    /// <summary>Enumerates places until either the world or the place exceeds the end's.</summary>
    private static IEnumerable<(int World, int Place)> EnumeratePlaces(string from, string to)
    {
        if (ParsePlace(from) is not var (world, place) || ParsePlace(to) is not var (lastWorld, lastPlace)) yield break;
        while (world <= lastWorld && place <= lastPlace)
        {
            yield return (world, place);
            (world, place) = place + 1 == LevelFiles.PlacesPerWorld ? (world + 1, 0) : (world, place + 1);
        }
    }

    private static (int World, int Place)? ParsePlace(string text) =>
        text.Split('-') is [var world, var place] && int.TryParse(world, out var w) && int.TryParse(place, out var p) ? (w, p) : null;

    private static DateTime? ParseMonth(JObject row) =>
        DateTime.TryParseExact(GetText(row, "UnLockMonth"), "yyyy/M", CultureInfo.InvariantCulture, DateTimeStyles.None, out var month) ? month : null;

    private static int? ParseColour(string colour) =>
        colour.Length == 6 && int.TryParse(colour, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value) ? value : null;

    /// <summary>The contrast ratio of white to this colour, from 1 to 21, as WCAG defines it.</summary>
    private static double GetContrast(int colour)
    {
        var luminance = 0.2126 * ToLinear(colour >> 16 & 255) + 0.7152 * ToLinear(colour >> 8 & 255) + 0.0722 * ToLinear(colour & 255);
        return 1.05 / (luminance + 0.05);
    }

    /// <summary>Converts a part of an sRGB colour (0 to 255) to linear light (0 to 1).</summary>
    private static double ToLinear(int part) => part <= 10 ? part / 255.0 / 12.92 : Math.Pow((part / 255.0 + 0.055) / 1.055, 2.4);

    private static string GetText(JObject row, string column) => (string?)row[column] ?? "";

    private static string[] GetList(JObject row, string column) => GetText(row, column).Trim('{', '}').Split(',');

    private static JObject[] ReadRows(string root, string sheet) => JsonConvert.DeserializeAnonymousType(
        File.ReadAllText(Path.Combine(root, "content", "config", sheet + ".json")), new { dataList = Array.Empty<JObject>() })!.dataList;
}
