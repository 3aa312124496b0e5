using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The Halloween nights (<c>BigActivitys</c>): on which days they take place, and the player's progress in the current one. A night lasts from
/// midnight to midnight UTC, but the next one never begins while a level is being played.
/// </summary>
public sealed class BigActivitysData
{
    /// <summary>How many nights in a row are looked up, and how many nights' progress stays stored.</summary>
    private const int MaxNights = 20;

    /// <summary>Whether no Halloween night has begun yet since the game was started.</summary>
    private bool isFirstNight = true;

    /// <summary>Whether a Halloween night takes place today.</summary>
    public bool bigActivityOpen { get; private set; }

    /// <summary>Whether the game has received the server's time.</summary>
    public bool IsServerTimeKnown { get; private set; }

    /// <summary>The day of the night to which <see cref="localHalloweenData"/> belongs.</summary>
    public DateTime Day { get; private set; }

    /// <summary>On which days the Halloween nights take place, and which level opens them.</summary>
    public BAData Config { get; private set; } = new();

    /// <summary>The player's progress in the current Halloween night.</summary>
    public LocalHalloweenData localHalloweenData { get; private set; } = new();

    /// <summary>The end of the last night in the unbroken series that begins with <see cref="Day"/>.</summary>
    public DateTime lastTime
    {
        get
        {
            var lastDay = Day;
            for (var i = 0; i < MaxNights && FindNight(lastDay.AddDays(1)) is not null; i++) lastDay = lastDay.AddDays(1);
            return lastDay.AddDays(1);
        }
    }

    /// <summary>The seconds until <see cref="lastTime"/>; 0 if there is no night today.</summary>
    public int SecondsLeft => bigActivityOpen ? (int)Math.Max(0, Math.Ceiling((lastTime - Now).TotalSeconds)) : 0;

    /// <summary>The points in the current level of the Halloween night.</summary>
    public int Points { get; set; }

    /// <summary>The prizes of the gift box that the last win has opened. Empty once the map has shown them.</summary>
    public Prize[] OpenedBoxPrizes { get; set; } = [];

    /// <summary>A level that a tester has chosen to play instead of the next one. The map resets it to null.</summary>
    public int? ForcedLevel { get; set; }

    /// <summary>How the last level of the Halloween night ended.</summary>
    public LevelData.ButterflyModeQuitType halloweenType { get; set; }

    public int CatchedButterflyCount { get; set; }
    public int ButterflyLevelFailedTimes { get; set; }

    /// <summary>
    /// Whether a level was started but not won. If the game was closed in that state, the player starts again with the first level of the present
    /// group.
    /// </summary>
    public bool HolidaysResetLevel
    {
        get => UPlayerPrefs.GetBool(PrefKeys.HolidaysResetLevel, false);
        set => UPlayerPrefs.SetBool(PrefKeys.HolidaysResetLevel, value);
    }

    private static DateTime Now => Stage.Clock.ServerNow.UtcDateTime;
    private static bool IsLevelOpen => PlayMode.FindByScene(Stage.Scenes.Active) is HolidayMode { IsLevelOpen: true };

    public void Init() => LoadConfig(canRetry: true);

    /// <summary>Loads the days of the Halloween nights and the server's time again.</summary>
    public void RefreshStates() => LoadConfig(canRetry: false);

    /// <summary>Called after a win. The player may have reached the level that opens the Halloween nights.</summary>
    public void LevelPassCheckActivity()
    {
        if (!bigActivityOpen) SubTodayInfo();
    }

    /// <summary>
    /// Switches to today's Halloween night. Does nothing during a level, or before the player has reached the level that opens the nights.
    /// </summary>
    public void SubTodayInfo()
    {
        if (!IsServerTimeKnown || IsLevelOpen || Data.LevelData.CurrentAbsUnlockLevel < Config.startLevel) return;
        var previousState = (bigActivityOpen, Day);
        if (Day != Now.Date)
        {
            Day = Now.Date;
            // Shows the badge on the map's button again.
            Data.ProcessData.halloweenDot = 0;
            DeleteOldNights();
            localHalloweenData = UPlayerPrefs.GetObject(GetKey(Day), new LocalHalloweenData());
        }
        var tonight = FindNight(Day);
        if (tonight is not null) BeginNight(tonight);
        bigActivityOpen = tonight is not null;
        if (previousState != (bigActivityOpen, Day)) EventDispatcher.TriggerEvent(GlobalEvents.MapSliderButtonFlushedButtons);
    }

    /// <summary>Called after the server's time was received, also if the map has requested it.</summary>
    public void OnServerTimeReceived()
    {
        IsServerTimeKnown = true;
        SubTodayInfo();
    }

    public void SaveLocalHalloweenData() => UPlayerPrefs.SetObject(GetKey(Day), localHalloweenData);

    /// <summary>
    /// Begins or continues a Halloween night. If the game was closed during a level, the player goes back, see <see cref="HolidaysResetLevel"/>.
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

    private static string GetKey(DateTime day) => PrefKeys.BigActivity + UPlayerPrefs.ToInvariantString(day);

    /// <summary>
    /// Deletes the stored progress of all but the newest Halloween nights. Today's date isn't used for this, because the clock may be wrong.
    /// </summary>
    private static void DeleteOldNights()
    {
        var oldKeys = Stage.Store.Keys.Where(static key => key.StartsWith(PrefKeys.BigActivity, StringComparison.Ordinal))
            .OrderByDescending(static key => CUtils.ConvertTime(key[PrefKeys.BigActivity.Length..], DateTime.MinValue))
            .Skip(MaxNights).ToList();
        foreach (var key in oldKeys) UPlayerPrefs.DeleteKey(key);
    }

    /// <param name="canRetry">Whether to send the request a second time if it fails.</param>
    private void LoadConfig(bool canRetry)
    {
        var request = new Request(Const.OFFICIALURL) { Form = WWWFormUtils.GetBigActivityForm() };
        Game.ServiceClient.Send<DataResponse<BAData>>(request, response => OnConfigReceived(response.data, canRetry), _ => OnConfigReceived(null, canRetry));
    }

    /// <param name="config">Null if the request has failed.</param>
    private void OnConfigReceived(BAData? config, bool canRetry)
    {
        if (config?.baInfo.TrueForAll(static night => night is not null) == true)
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
