using System.Globalization;

namespace Quillet.Game;

/// <summary>Reads a world of the map from a row of the table <see cref="LevelLoopConfig"/>.</summary>
public static class MapWorldParser
{
    /// <exception cref="FormatException">The row can't be read, or its range of files is too short for a world.</exception>
    public static MapWorldData Parse(LevelLoopConfig_Data row)
    {
        var world = new MapWorldData
        {
            WorldName = row.WorldName,
            MapColor = row.MapColor,
            CellType = ParseNumbers(row.CellType),
            PanColor = RemoveBraces(row.PanColor).Split(','),
            ReferenceResWorldLocation = [.. GetLocations(row).Take(Const.NUM_SUBWORLD)],
        };
        if (world.ReferenceResWorldLocation.Length < Const.NUM_SUBWORLD)
            throw new FormatException($"World {row.ID} needs files for {Const.NUM_SUBWORLD} sub-worlds, but has {world.ReferenceResWorldLocation.Length}");
        world.SetPath(ParseNumbers(row.MidWorldPath));
        return world;
    }

    /// <summary>Parses a list such as "{1,2,3}".</summary>
    public static int[] ParseNumbers(string list) => SplitNumbers(RemoveBraces(list), ',');

    /// <summary>
    /// Returns the sub-worlds whose files a world uses, from the row's StartIndex to its EndIndex. They can belong to several worlds. The sequence ends
    /// as soon as the world's index or the sub-world's index is greater than the one in EndIndex.
    /// </summary>
    private static IEnumerable<WorldResLocation> GetLocations(LevelLoopConfig_Data row)
    {
        var start = SplitNumbers(row.StartIndex, '-');
        var end = SplitNumbers(row.EndIndex, '-');
        if (start.Length < 2 || end.Length < 2)
            throw new FormatException($"Expected sub-worlds such as '0-4', found '{row.StartIndex}' and '{row.EndIndex}'");
        var (world, subWorld) = (start[0], start[1]);
        var (lastWorld, lastSubWorld) = (end[0], end[1]);
        while (subWorld <= lastSubWorld && world <= lastWorld)
        {
            yield return new(world, subWorld);
            subWorld++;
            if (subWorld < Const.NUM_SUBWORLD) continue;
            subWorld = 0;
            world++;
        }
    }

    private static int[] SplitNumbers(string text, char separator) =>
        Array.ConvertAll(text.Split(separator), static number => int.Parse(number, CultureInfo.InvariantCulture));

    private static string RemoveBraces(string list) => list.Replace("{", "").Replace("}", "");
}
