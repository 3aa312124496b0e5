using System.Globalization;

namespace Quillet.Game;

/// <summary>Opens one more world of the map every month, and builds <see cref="MapData"/> from the open ones.</summary>
public sealed class LevelLoopController
{
    private const string MaxUnlockDateKey = "MaxUnlockDate";
    private const string MonthFormat = "yyyy/M";

    private LevelLoopConfig worldTable = new();
    private DateTime? maxUnlockDate;

    /// <summary>
    /// The latest time that was received from the server. Worlds of later months stay closed. Before the first connection, this is 1 January 1970, so
    /// only the worlds that are dated 1970 are open.
    /// </summary>
    public DateTime MaxUnlockDate
    {
        get => maxUnlockDate ??= ReadStoredDate();
        set
        {
            maxUnlockDate = value;
            CPlayerPrefs.SetLong(MaxUnlockDateKey, value.Ticks);
        }
    }

    public void Init()
    {
        Load();
        GetServerTime();
    }

    public void Load()
    {
        worldTable = AppFacade.Instance.GetResourceManager.LoadLocalAsset<LevelLoopConfig>(
            $"{Const.ConfigBundleFolder}/{Const.LevelUnlockConfig}", Const.LevelUnlockConfig) ?? new();
        RebuildMap();
    }

    /// <summary>Requests the server's time, then opens the worlds whose month has begun.</summary>
    public void GetServerTime() => XUtils.GetWebDateTime(OnServerTimeReceived,
        static error => KeelLog.Log.Info("The server's time isn't available, so no new world of the map opens: " + error));

    /// <summary>Opens the next month's world, for testers.</summary>
    public void GMAddOneMonth()
    {
        if (ConsoleManager.Instance is not { AppIsRelease: false }) return;
        MaxUnlockDate = MaxUnlockDate.AddMonths(1);
        RebuildMap();
    }

    /// <summary>Reads a world from a row of the table.</summary>
    /// <exception cref="FormatException">The row can't be read, or its range of files is too short for a world.</exception>
    public static MapWorldData ParseRow(LevelLoopConfig_Data row)
    {
        var world = new MapWorldData
        {
            WorldName = row.WorldName,
            MapColor = row.MapColor,
            CellType = ParseNumberList(row.CellType),
            PanColor = RemoveBraces(row.PanColor).Split(','),
            ReferenceResWorldLocation = [.. GetLocations(row).Take(Const.NUM_SUBWORLD)],
        };
        if (world.ReferenceResWorldLocation.Length < Const.NUM_SUBWORLD)
            throw new FormatException($"World {row.ID} needs files for {Const.NUM_SUBWORLD} sub-worlds, but has {world.ReferenceResWorldLocation.Length}");
        world.SetPath(ParseNumberList(row.MidWorldPath));
        return world;
    }

    private void OnServerTimeReceived(DateTime time)
    {
        MaxUnlockDate = time;
        RebuildMap();
    }

    /// <summary>Builds the map from all open worlds. If the first world can't be read, the previous map stays, because the game needs one.</summary>
    private void RebuildMap()
    {
        var worlds = ReadOpenWorlds();
        if (worlds.Count == 0)
        {
            KeelLog.Log.Error($"The table of worlds has no open world that can be read; see {Const.LevelUnlockConfig}");
            return;
        }
        SetTemplatesOfLastWorld(worlds);
        Data.MapData = new MapData([.. worlds]);
        Data.LevelData.RepairUnlockedLevel();
    }

    /// <summary>Reads the open worlds from the table. If a row can't be read, returns only the worlds before it.</summary>
    private List<MapWorldData> ReadOpenWorlds()
    {
        var worlds = new List<MapWorldData>();
        try
        {
            foreach (var row in worldTable.dataList.TakeWhile(IsOpen)) worlds.Add(ParseRow(row));
        }
        catch (Exception error) when (error is FormatException or OverflowException) { KeelLog.Log.Exception(error); }

        return worlds;
    }

    /// <summary>Parses a list such as "{1,2,3}".</summary>
    private static int[] ParseNumberList(string list) => ParseNumbers(RemoveBraces(list), ',');

    private static int[] ParseNumbers(string text, char separator) =>
        Array.ConvertAll(text.Split(separator), static number => int.Parse(number, CultureInfo.InvariantCulture));

    private static DateTime ReadStoredDate() =>
        new(Math.Clamp(CPlayerPrefs.GetLong(MaxUnlockDateKey), DateTime.UnixEpoch.Ticks, DateTime.MaxValue.Ticks));

    private bool IsOpen(LevelLoopConfig_Data row) =>
        MaxUnlockDate >= DateTime.ParseExact(row.UnLockMonth, MonthFormat, CultureInfo.InvariantCulture);

    /// <summary>Gives the last open world its own road templates, because the map ends there.</summary>
    private void SetTemplatesOfLastWorld(List<MapWorldData> worlds)
    {
        try { worlds[^1].SetPath(ParseNumberList(worldTable.dataList[0].LastWorldPath)); }
        catch (Exception error) when (error is FormatException or OverflowException) { KeelLog.Log.Exception(error); }
    }

    /// <summary>
    /// Returns the sub-worlds whose files a world uses, from the row's StartIndex to its EndIndex. They can belong to several worlds. The sequence ends
    /// as soon as the world's index or the sub-world's index is greater than the one in EndIndex.
    /// </summary>
    private static IEnumerable<WorldResLocation> GetLocations(LevelLoopConfig_Data row)
    {
        var start = ParseNumbers(row.StartIndex, '-');
        var end = ParseNumbers(row.EndIndex, '-');
        if (start.Length < 2 || end.Length < 2) throw new FormatException($"Expected sub-worlds such as '0-4', found '{row.StartIndex}' and '{row.EndIndex}'");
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

    private static string RemoveBraces(string list) => list.Replace("{", "").Replace("}", "");
}
