using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The Halloween event (<c>BigActivitys</c>). It consists of nights, each with its own progress. A night lasts from midnight to midnight UTC, but a new one
/// never begins while the player is in a level or on its win card.
/// </summary>
public sealed class BigActivitysData
{
    /// <summary>True until a Halloween night begins for the first time since the game was started.</summary>
    private bool isFirstNight = true;

    /// <summary>Whether the Halloween event takes place today.</summary>
    public bool bigActivityOpen { get; private set; }

    /// <summary>Whether the game has received the server's time.</summary>
    public bool IsServerTimeKnown { get; private set; }

    /// <summary>The dates of the Halloween event, and the level that the player must reach to take part.</summary>
    public BAData Config { get; private set; } = new();

    /// <summary>When the Halloween event ends: after the last night that follows <see cref="Day"/> without a break.</summary>
    public DateTime lastTime
    {
        get
        {
            var end = Day.AddDays(1);
            for (var i = 0; i < HalloweenNightStore.MaxNights && FindNight(end) is not null; i++) end = end.AddDays(1);
            return end;
        }
    }

    /// <summary>The seconds until the Halloween event ends, or 0 if it doesn't take place today.</summary>
    public int SecondsLeft => bigActivityOpen ? (int)Math.Max(0, Math.Ceiling((lastTime - Now).TotalSeconds)) : 0;

    // ---- the current night ----

    /// <summary>The date of the Halloween night to which the progress in <see cref="localHalloweenData"/> belongs.</summary>
    public DateTime Day { get; private set; }

    /// <summary>The player's progress in the current night of the Halloween event.</summary>
    public LocalHalloweenData localHalloweenData { get; private set; } = new();

    /// <summary>
    /// Whether the player has started a level without winning it. If the game is closed in that state, the player falls back to the first level of the
    /// present group of levels.
    /// </summary>
    public bool HolidaysResetLevel
    {
        get => UPlayerPrefs.GetBool(PrefKeys.HolidaysResetLevel, false);
        set => UPlayerPrefs.SetBool(PrefKeys.HolidaysResetLevel, value);
    }

    // ---- what the levels and the map of the event pass to each other; not stored ----

    /// <summary>The player's points in the current level of the Halloween event.</summary>
    public int Points { get; set; }

    /// <summary>The prizes of the gift box that the player has opened with the last win. Empty after the map has shown them.</summary>
    public Prize[] OpenedBoxPrizes { get; set; } = [];

    /// <summary>The level that a tester has chosen to play next, or null. The map sets it back to null.</summary>
    public int? ForcedLevel { get; set; }

    /// <summary>How the player's last level in the Halloween event has ended.</summary>
    public LevelData.ButterflyModeQuitType halloweenType { get; set; }

    public int CatchedButterflyCount { get; set; }
    public int ButterflyLevelFailedTimes { get; set; }

    private static DateTime Now => Stage.Clock.ServerNow.UtcDateTime;
    private static bool IsLevelOpen => PlayMode.FindByScene(Stage.Scenes.Active) is HalloweenMode { IsLevelOpen: true };

    // ---- when a night begins and ends ----

    public void Init() => LoadConfig(canRetry: true);

    /// <summary>Loads the dates of the Halloween event and the server's time again.</summary>
    public void RefreshStates() => LoadConfig(canRetry: false);

    /// <summary>Called after a win. The player may have reached the level that is required for the Halloween event.</summary>
    public void LevelPassCheckActivity()
    {
        if (!bigActivityOpen) SubTodayInfo();
    }

    /// <summary>
    /// Begins today's Halloween night. Does nothing while the player is in a level, or hasn't reached the required level of the word game yet.
    /// </summary>
    public void SubTodayInfo()
    {
        if (!IsServerTimeKnown || IsLevelOpen || Data.LevelData.CurrentAbsUnlockLevel < Config.startLevel) return;
        var previousState = (bigActivityOpen, Day);
        if (Day != Now.Date) BeginDay(Now.Date);
        var tonight = FindNight(Day);
        if (tonight is not null) BeginNight(tonight);
        bigActivityOpen = tonight is not null;
        if (previousState != (bigActivityOpen, Day))
            EventDispatcher.TriggerEvent(GlobalEvents.MapSliderButtonFlushedButtons);
    }

    /// <summary>Called when the server's time was received, no matter which part of the game has requested it.</summary>
    public void OnServerTimeReceived()
    {
        IsServerTimeKnown = true;
        SubTodayInfo();
    }

    public void SaveLocalHalloweenData() => HalloweenNightStore.Save(Day, localHalloweenData);

    /// <summary>Loads the player's progress of a day. If the <see cref="HalloweenNightStore"/> contains too many nights, deletes the oldest.</summary>
    private void BeginDay(DateTime day)
    {
        Day = day;
        // Shows the badge on the Halloween event's button again.
        Data.ProcessData.halloweenDot = 0;
        HalloweenNightStore.DeleteOldNights();
        localHalloweenData = HalloweenNightStore.Load(Day);
    }

    /// <summary>
    /// Begins or continues a Halloween night. If the game was closed during a level, the player falls back some levels, see <see cref="HolidaysResetLevel"/>.
    /// </summary>
    private void BeginNight(BAInfo night)
    {
        localHalloweenData.Night = night;
        if (!isFirstNight) return;
        isFirstNight = false;
        if (HolidaysResetLevel) localHalloweenData.resetPlayedLevel();
        HolidaysResetLevel = false;
    }

    private BAInfo? FindNight(DateTime day) => Config.baInfo.Find(night => night.GetTime() == day);

    /// <param name="canRetry">Whether to repeat the request once if it fails.</param>
    private void LoadConfig(bool canRetry)
    {
        var request = new Request(Const.OFFICIALURL) { Form = WWWFormUtils.GetBigActivityForm() };
        Game.ServiceClient.Send<DataResponse<BAData>>(request,
            response => OnConfigReceived(response.data, canRetry),
            _ => OnConfigReceived(null, canRetry));
    }

    /// <param name="config">The service's response, or null if the request has failed.</param>
    private void OnConfigReceived(BAData? config, bool canRetry)
    {
        if (config is not null && config.baInfo.TrueForAll(static night => night is not null))
        {
            Config = config;
            Data.ProcessData.holidayConfigLoad = true;
            XUtils.RequestServerTime(_ => OnServerTimeReceived(), null);
        }
        else if (canRetry) LoadConfig(canRetry: false);
        else EndNights();
    }

    private void EndNights()
    {
        bigActivityOpen = false;
        EventDispatcher.TriggerEvent(GlobalEvents.MapSliderButtonFlushedButtons);
    }
}
