using System.Globalization;

namespace Quillet.Game;

/// <summary>Opens the worlds of the map month by month and builds <see cref="MapData"/> from those that are open.</summary>
public sealed class LevelLoopController
{
    private const string MaxUnlockDateKey = "MaxUnlockDate";
    private const string MonthPattern = "yyyy/M";

    private LevelLoopConfig configs = new();
    private DateTime? maxUnlockDate;

    /// <summary>Worlds of later months stay closed. It is the server's time when it was last known, or else the first world's month.</summary>
    public DateTime MaxUnlockDate
    {
        get => maxUnlockDate ??= new DateTime(Math.Clamp(CPlayerPrefs.GetLong(MaxUnlockDateKey), DateTime.UnixEpoch.Ticks, DateTime.MaxValue.Ticks));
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
        configs = AppFacade.Instance.GetResourceManager.LoadLocalAsset<LevelLoopConfig>(
            $"{Const.ConfigBundleFolder}/{Const.LevelUnlockConfig}", Const.LevelUnlockConfig) ?? new();
        ReLoadWorldMap();
    }

    public void GetServerTime() => XUtils.GetWebDateTime(time =>
    {
        MaxUnlockDate = time;
        ReLoadWorldMap();
    }, static error => KeelLog.Log.Info("LevelLoopController GetWebDateTime  error " + error));

    /// <summary>Lets a tester see the next month's world.</summary>
    public void GMAddOneMonth()
    {
        if (ConsoleManager._instacne is not { AppIsRelease: false }) return;
        MaxUnlockDate = MaxUnlockDate.AddMonths(1);
        ReLoadWorldMap();
    }

    /// <summary>A map that can't be built leaves the one before it, since the game can't do without.</summary>
    public void ReLoadWorldMap()
    {
        var worlds = new List<MapWorldData>();
        try
        {
            foreach (var row in configs.dataList.TakeWhile(IsOpen)) worlds.Add(ParseRow(row));
        }
        catch (Exception error) when (error is FormatException or OverflowException) { KeelLog.Log.Exception(error); }
        if (worlds.Count == 0)
        {
            KeelLog.Log.Error("No world of the map is open");
            return;
        }
        SetLastPath(worlds);
        Data.MapData = new MapData([.. worlds]);
        Data.LevelData.RepairUnlockedLevel();
    }

    /// <exception cref="FormatException">The row can't be read, or has files for too few sub-worlds.</exception>
    public static MapWorldData ParseRow(LevelLoopConfig_Data row)
    {
        var world = new MapWorldData
        {
            WorldName = row.WorldName,
            MapColor = row.MapColor,
            CellType = [.. ParseListInt(Bare(row.CellType), ',')],
            PanColor = [.. ParseListString(Bare(row.PanColor), ',')],
            ReferenceResWorldLocation = [.. Locations(row).Take(Const.NUM_SUBWORLD)],
        };
        if (world.ReferenceResWorldLocation.Length < Const.NUM_SUBWORLD) throw new FormatException($"ParseRow id {row.ID} resLocation < 5");
        world.SetPath([.. ParseListInt(Bare(row.MidWorldPath), ',')]);
        return world;
    }

    public static List<int> ParseListInt(string text, char separator) =>
        [.. text.Split(separator).Select(static number => int.Parse(number, CultureInfo.InvariantCulture))];

    public static List<string> ParseListString(string text, char separator) => [.. text.Split(separator)];

    private bool IsOpen(LevelLoopConfig_Data row) =>
        MaxUnlockDate >= DateTime.ParseExact(row.UnLockMonth, MonthPattern, CultureInfo.InvariantCulture);

    /// <summary>Behind the last world the map ends, so it is drawn with other templates.</summary>
    private void SetLastPath(List<MapWorldData> worlds)
    {
        try { worlds[^1].SetPath([.. ParseListInt(Bare(configs.dataList[0].LastWorldPath), ',')]); }
        catch (Exception error) when (error is FormatException or OverflowException) { KeelLog.Log.Exception(error); }
    }

    /// <summary>Sub-world by sub-world, from one world into the next. Either bound ends the walk.</summary>
    private static IEnumerable<WorldResLocation> Locations(LevelLoopConfig_Data row)
    {
        var (start, end) = (ParseListInt(row.StartIndex, '-'), ParseListInt(row.EndIndex, '-'));
        if (start.Count < 2 || end.Count < 2) throw new FormatException($"'{row.StartIndex}' to '{row.EndIndex}' are no places");
        var (world, subWorld) = (start[0], start[1]);
        while (subWorld <= end[1] && world <= end[0])
        {
            yield return new(world, subWorld);
            if (++subWorld < Const.NUM_SUBWORLD) continue;
            subWorld = 0;
            world++;
        }
    }

    private static string Bare(string list) => list.Replace("{", "").Replace("}", "");
}
