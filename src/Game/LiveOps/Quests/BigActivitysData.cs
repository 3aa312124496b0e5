using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The activity of a holiday: on which days it runs, and how far the player has come on the present one. Days are those of universal
/// time, and one begins between two levels, never under one that is played.
/// </summary>
public sealed class BigActivitysData
{
    private const int LongestRun = 20;

    private bool FirstInited = true;

    /// <summary>Whether it runs on the present day.</summary>
    public bool bigActivityOpen { get; private set; }

    /// <summary>Whether the server has told its time.</summary>
    public bool IsServerTimeKnown { get; private set; }

    private static DateTime Now => Stage.Clock.ServerNow.UtcDateTime;

    /// <summary>The day to which the record belongs.</summary>
    public DateTime Day { get; private set; }

    public BAData Config { get; private set; } = new();
    public LocalHalloweenData localHalloweenData { get; private set; } = new();

    /// <summary>When the last of the days in a row is over.</summary>
    public DateTime lastTime
    {
        get
        {
            var last = Day;
            for (var more = 0; more < LongestRun && On(last.AddDays(1)) is not null; more++) last = last.AddDays(1);
            return last.AddDays(1);
        }
    }

    /// <summary>Until <see cref="lastTime"/>; 0 while the activity doesn't run.</summary>
    public int SecondsLeft => bigActivityOpen ? (int)Math.Max(0, Math.Ceiling((lastTime - Now).TotalSeconds)) : 0;

    /// <summary>The points of the level in play.</summary>
    public int Points { get; set; }
    /// <summary>What was in the box that the last win opened, until it has been shown.</summary>
    public Prize[] OpenedBoxPrizes { get; set; } = [];

    /// <summary>A level of the library that a tester plays in place of the turn's next one, until the map is there again.</summary>
    public int? ForcedLevel { get; set; }

    // How the last level went, and how often it was lost and helped in this run
    public LevelData.ButterflyModeQuitType halloweenType { get; set; }
    public int CatchedButterflyCount { get; set; }
    public int ButterflyLevelFailedTimes { get; set; }

    /// <summary>A level was begun and not won. Whoever left the game within one begins the turn anew.</summary>
    public bool HolidaysResetLevel
    {
        get => UPlayerPrefs.GetBool(PrefKeys.HolidaysResetLevel, false);
        set => UPlayerPrefs.SetBool(PrefKeys.HolidaysResetLevel, value);
    }

    private static bool InLevel => PlayMode.FindByScene(Stage.Scenes.Active) is HolidayMode { IsLevelOpen: true };

    public void Init() => Ask(again: true);

    /// <summary>Asks for the days and the time anew.</summary>
    public void RefreshStates() => Ask(again: false);

    /// <summary>With this win the player may have reached its first level.</summary>
    public void LevelPassCheckActivity()
    {
        if (!bigActivityOpen) SubTodayInfo();
    }

    /// <summary>Takes up the present day, if it is another one by now.</summary>
    public void SubTodayInfo()
    {
        if (!IsServerTimeKnown || InLevel || Data.LevelData.CurrentAbsUnlockLevel < Config.startLevel) return;
        var was = (bigActivityOpen, Day);
        if (Day != Now.Date)
        {
            Day = Now.Date;
            // A new night calls anew.
            Data.ProcessData.halloweenDot = 0;
            ForgetPast();
            localHalloweenData = UPlayerPrefs.GetObject(Key(Day), new LocalHalloweenData());
        }
        if (On(Day) is { } today) Begin(today);
        bigActivityOpen = On(Day) is not null;
        if (was != (bigActivityOpen, Day)) EventDispatcher.TriggerEvent(GlobalEvents.MapSliderButtonFlushedButtons);
    }

    public void SaveLocalHalloweenData() => UPlayerPrefs.SetObject(Key(Day), localHalloweenData);

    private void Begin(BAInfo today)
    {
        localHalloweenData.bainfo = today;
        if (!FirstInited) return;
        FirstInited = false;
        if (HolidaysResetLevel) localHalloweenData.resetPlayedLevel();
        HolidaysResetLevel = false;
    }

    private BAInfo? On(DateTime day)
    {
        foreach (var info in Config.baInfo)
            if (info.GetTime() == day) return info;
        return null;
    }

    private static string Key(DateTime day) => PrefKeys.bigactivity + UPlayerPrefs.ToInvariantString(day);

    /// <summary>The newest ones stay, whatever the date: today can be one that a wrong clock says.</summary>
    private static void ForgetPast()
    {
        var past = Stage.Store.Keys.Where(static key => key.StartsWith(PrefKeys.bigactivity, StringComparison.Ordinal))
            .OrderByDescending(static key => CUtils.ConvertTime(key[PrefKeys.bigactivity.Length..], DateTime.MinValue))
            .Skip(LongestRun).ToList();
        foreach (var key in past) UPlayerPrefs.DeleteKey(key);
    }

    /// <param name="again">A second time, when the first fails.</param>
    private void Ask(bool again)
    {
        Game.ServiceClient.Send<DataResponse<BAData>>(new Request(Const.OFFICIALURL) { Form = WWWFormUtils.GetBigActivityForm() }, reply => Take(reply.data), _ => Take(null));

        void Take(BAData? config)
        {
            if (config?.baInfo.TrueForAll(static day => day is not null) == true)
            {
                Config = config;
                Data.ProcessData.holidayConfigLoad = true;
                XUtils.RequestServerTime(_ => OnServerTimeReceived(), null);
            }
            else if (again) Ask(again: false);
            else Close();
        }
    }

    /// <summary>The server has told its time, whoever asked.</summary>
    public void OnServerTimeReceived()
    {
        IsServerTimeKnown = true;
        SubTodayInfo();
    }

    private void Close()
    {
        bigActivityOpen = false;
        EventDispatcher.TriggerEvent(GlobalEvents.MapSliderButtonFlushedButtons);
    }
}
