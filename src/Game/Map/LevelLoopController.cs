using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// Builds <see cref="MapData"/> from the worlds that are open. The table names the month in which each world opens. All worlds that ship with the game
/// have a month in 1970, so they are open from the start.
/// </summary>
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
            foreach (var row in worldTable.dataList.TakeWhile(IsOpen)) worlds.Add(MapWorldParser.Parse(row));
        }
        catch (Exception error) when (error is FormatException or OverflowException) { KeelLog.Log.Exception(error); }

        return worlds;
    }

    private static DateTime ReadStoredDate() =>
        new(Math.Clamp(CPlayerPrefs.GetLong(MaxUnlockDateKey), DateTime.UnixEpoch.Ticks, DateTime.MaxValue.Ticks));

    private bool IsOpen(LevelLoopConfig_Data row) =>
        MaxUnlockDate >= DateTime.ParseExact(row.UnLockMonth, MonthFormat, CultureInfo.InvariantCulture);

    /// <summary>Gives the last open world its own road templates, because the map ends there.</summary>
    private void SetTemplatesOfLastWorld(List<MapWorldData> worlds)
    {
        try { worlds[^1].SetPath(MapWorldParser.ParseNumbers(worldTable.dataList[0].LastWorldPath)); }
        catch (Exception error) when (error is FormatException or OverflowException) { KeelLog.Log.Exception(error); }
    }
}
