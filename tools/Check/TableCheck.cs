using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Tools.Levels;

namespace Quillet.Tools.Check;

/// <summary>What the game can't do without in its tables: one bad row of the map ends the map there.</summary>
internal sealed class TableCheck : ContentCheck
{
    private const string Map = "LevelLoopConfig_Sheet1", Bees = "BeforeGameConfig_BeforeGameConfig", Milestones = "UserTrackConfig_Sheet1";

    /// <summary>Path 0 has twelve places for the first levels, the others have eighteen.</summary>
    private const int Paths = 6;

    private const double LeastContrast = 3;

    public override IEnumerable<string> FindErrors(string root) => [.. Worlds(root), .. BeeRows(root), .. MilestoneRows(root)];

    public override IEnumerable<string> GetSummary(string root) =>
        Rows(root, Map).Select(row => $"{row["ID"],2} {row["WorldName"],-16} from {row["UnLockMonth"]}");

    /// <summary>How long the road is: its worlds share their files.</summary>
    public static int LevelsOfMap(string root) => Rows(root, Map).Sum(static row =>
        Places(Text(row, "StartIndex"), Text(row, "EndIndex")).Take(LevelFiles.PlacesPerWorld).Sum(static place => LevelFiles.GetLevelCount(place.World, place.Place)));

    /// <summary>White letters stand on the colour of a wheel.</summary>
    public static IEnumerable<string> OfWheels(IEnumerable<string> colours) =>
        colours.Where(static colour => Parse(colour) is { } parsed && Contrast(parsed) < LeastContrast)
            .Select(static colour => $"white letters are hard to read on {colour}");

    private static IEnumerable<string> Worlds(string root)
    {
        var rows = Rows(root, Map);
        // Before a server has told the date only these are open.
        if (rows.Count(row => Text(row, "UnLockMonth") == "1970/1") < LevelFiles.WorldCount) yield return $"{Map}: some worlds are not open from the start";
        if (!rows.Select(Month).SequenceEqual(rows.Select(Month).Order())) yield return $"{Map}: the months don't ascend";
        foreach (var (index, row) in rows.Index())
            foreach (var fault in Faults(row, index == 0)) yield return $"{Map}, row {row["ID"]}: {fault}";
    }

    private static IEnumerable<string> Faults(JObject row, bool first)
    {
        if (Month(row) is null) yield return $"\"{row["UnLockMonth"]}\" is no month";
        if (Text(row, "WorldName").Length is 0 or > 18) yield return "the name is missing or too long";

        var places = Places(Text(row, "StartIndex"), Text(row, "EndIndex")).Take(LevelFiles.PlacesPerWorld).ToArray();
        if (places.Length < LevelFiles.PlacesPerWorld) yield return "it has fewer than five places";
        if (places.Except(LevelFiles.All).Any()) yield return "it leads to levels that don't exist";
        if (places.Skip(first ? 1 : 0).Contains((0, 0))) yield return "only the first place of all may have twelve levels";

        foreach (var column in new[] { "MidWorldPath", "LastWorldPath" })
        {
            var paths = List(row, column).Select(path => int.TryParse(path, CultureInfo.InvariantCulture, out var number) ? number : -1).ToArray();
            if (paths.Length != LevelFiles.PlacesPerWorld || paths.Any(path => path is < 0 or >= Paths)) yield return $"{column} doesn't name five paths";
            else if (paths.Skip(first && column == "MidWorldPath" ? 1 : 0).Contains(0)) yield return $"{column} uses the short path where eighteen levels are";
        }
        if (List(row, "CellType") is not { Length: LevelFiles.PlacesPerWorld } types || types.Any(type => type is not ("0" or "1")))
            yield return "CellType doesn't name five boards";
        var colours = List(row, "PanColor");
        if (colours.Length != LevelFiles.PlacesPerWorld) yield return "PanColor doesn't name five colours";
        foreach (var colour in colours.Append(Text(row, "MapColor")).Where(colour => Parse(colour) is null)) yield return $"{colour} is no colour";
        foreach (var fault in OfWheels(colours)) yield return fault;
    }

    private static IEnumerable<string> BeeRows(string root)
    {
        var rows = Rows(root, Bees);
        if (rows.Length == 0) yield return $"{Bees} has no row for everybody";
        foreach (var row in rows)
        {
            if (row["BeforeGame_RV_Rate"]?.Value<int>() is not (>= 0 and <= 100)) yield return $"{Bees}: the rate is no percentage";
            if (row["BeforeGame_RV_BeeCount"]?.Value<int>() is not > 0) yield return $"{Bees}: nobody pays for no bees";
        }
    }

    private static IEnumerable<string> MilestoneRows(string root) =>
        from row in Rows(root, Milestones)
        where Text(row, "EventName").Length == 0 || row["EventType"]!.Value<int>() is not (1 or 3 or 4) || row["TargetValue"]!.Value<int>() <= 0
        select $"{Milestones}, row {row["Id"]}: it can never be reached";

    /// <summary>As the map walks through them: both numbers have to stay below their ends.</summary>
    private static IEnumerable<(int World, int Place)> Places(string from, string to)
    {
        if (Place(from) is not var (world, place) || Place(to) is not var (lastWorld, lastPlace)) yield break;
        for (; world <= lastWorld && place <= lastPlace; (world, place) = place + 1 == LevelFiles.PlacesPerWorld ? (world + 1, 0) : (world, place + 1))
            yield return (world, place);
    }

    private static (int World, int Place)? Place(string text) =>
        text.Split('-') is [var world, var place] && int.TryParse(world, out var w) && int.TryParse(place, out var p) ? (w, p) : null;

    private static DateTime? Month(JObject row) =>
        DateTime.TryParseExact(Text(row, "UnLockMonth"), "yyyy/M", CultureInfo.InvariantCulture, DateTimeStyles.None, out var month) ? month : null;

    private static int? Parse(string colour) =>
        colour.Length == 6 && int.TryParse(colour, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value) ? value : null;

    /// <summary>Between white and the colour, 1 to 21 (WCAG).</summary>
    private static double Contrast(int colour)
    {
        var light = 0.2126 * Linear(colour >> 16 & 255) + 0.7152 * Linear(colour >> 8 & 255) + 0.0722 * Linear(colour & 255);
        return 1.05 / (light + 0.05);
    }

    private static double Linear(int part) => part <= 10 ? part / 255.0 / 12.92 : Math.Pow((part / 255.0 + 0.055) / 1.055, 2.4);

    private static string Text(JObject row, string column) => (string?)row[column] ?? "";

    private static string[] List(JObject row, string column) => Text(row, column).Trim('{', '}').Split(',');

    private static JObject[] Rows(string root, string sheet) => JsonConvert.DeserializeAnonymousType(
        File.ReadAllText(Path.Combine(root, "content", "config", sheet + ".json")), new { dataList = Array.Empty<JObject>() })!.dataList;
}
