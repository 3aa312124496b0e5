namespace Quillet.Game;

/// <summary>The map activities that the player takes part in. They are shown and count while the map knows the server's time.</summary>
public sealed class CurrentActivityData : IData
{
    /// <summary>Whoever took part in one can't join it again.</summary>
    private List<string> Activitys_Player_everbeen = [];

    public ActivityData ActivityData { get; private set; } = new();

    /// <summary>As the map has fetched it last, on the player's clock. It stands still.</summary>
    public DateTime ServerTime { get; set; }
    public bool ServerTimeSynchroed
    {
        get;
        set
        {
            field = value;
            HandleValidActivitys();
        }
    }

    // What the map shows of them in this run
    public bool ShowCombItem { get; set; }
    public bool ShowLevelItem { get; set; }
    public bool ShowCoinItem { get; set; }
    public int ActivitysNum { get; set; }
    public Label? CombText { get; set; }
    public Label? LevelText { get; set; }
    public Label? CoinText { get; set; }

    public void Initilize()
    {
        ActivityData = CPlayerPrefs.GetObject(PrefKeys.PlayerActivityConfig, new ActivityData());
        Activitys_Player_everbeen = CPlayerPrefs.GetObject<List<string>>(PrefKeys.ActivitysPlayerEverBeen, []);
    }

    public void SaveActivityData() => CPlayerPrefs.SetObject(PrefKeys.PlayerActivityConfig, ActivityData);

    /// <summary>Takes on what the server offers: its own changes, and what is new to the player and open to them.</summary>
    public void ChangeActivityData(ActivityData incoming)
    {
        foreach (var (id, offered) in incoming.activitys)
        {
            if (ActivityData.activitys.TryGetValue(id, out var joined)) offered.SelfProgress = joined.GetActivitysProgress();
            else if (Activitys_Player_everbeen.Contains(id) || !IsOpen(offered)) continue;
            else RecordActivityID(id);
            ActivityData.activitys[id] = offered;
        }
        HandleValidActivitys();
        SaveActivityData();
    }

    /// <summary>Lets go of those whose time is over. While the server's time isn't known, all rest.</summary>
    public void HandleValidActivitys()
    {
        foreach (var (id, activity) in ActivityData.activitys.ToList())
        {
            var valid = ServerTimeSynchroed && IsDue(activity);
            activity.SelfProgress.showIcon = activity.SelfProgress.progressIncress = valid;
            if (valid || !ServerTimeSynchroed) continue;
            HideIcon(activity);
            ActivityData.activitys.Remove(id);
            SaveActivityData();
        }
    }

    /// <summary>Tells quests and activities what the player did. Levels and combos count for activities only in the newest level.</summary>
    public void PlayerIncreaseActivityProgress(ActivityEnum activity, int progress)
    {
        if (activity == ActivityEnum.Combo) AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.COMBO, progress);
        if (activity == ActivityEnum.Level) AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.LEVEL, progress);
        if (ConsoleManager._instacne is not { OpenActivity: true } || ActivityData.activitys.Count == 0) return;
        if (activity is ActivityEnum.Combo or ActivityEnum.Level && Data.LevelData.CurrentAbsUnlockLevel != Data.LevelData.CurrentAbsLevel) return;
        try
        {
            foreach (var joined in ActivityData.activitys.Values) joined.IncreaseProgress(activity, progress);
            SaveActivityData();
        }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            ReportDataManager.AnlyTag("CurrentActivityData");
        }
    }

    private void RecordActivityID(string id)
    {
        Activitys_Player_everbeen.Add(id);
        CPlayerPrefs.SetObject(PrefKeys.ActivitysPlayerEverBeen, Activitys_Player_everbeen);
        ReportDataManager.PlayerJoinActivity(id);
    }

    private static bool IsOpen(ActivityItemData activity) => activity.Tags.Contains(Data.BusinessData.PlayerTag)
        && Data.LevelData.CurrentAbsUnlockLevel >= activity.StartLevel && IsForThisVersion(activity);

    private static bool IsForThisVersion(ActivityItemData activity) =>
        PlatformUtil.GetVersionCode() is var version && activity.SrartVersionCode <= version && version <= activity.EndVersionCode;

    private bool IsDue(ActivityItemData activity) => DateTime.TryParse(activity.startTime, out var start) && DateTime.TryParse(activity.endTime, out var end)
        && start <= ServerTime && ServerTime <= end && IsForThisVersion(activity);

    private static void HideIcon(ActivityItemData activity)
    {
        var shown = Data.ProcessData;
        if (activity.IsOf(ActivityEnum.Coin)) shown.CoinIconShow = false;
        if (activity.IsOf(ActivityEnum.Level)) shown.LevelIconShow = false;
        if (activity.IsOf(ActivityEnum.Combo)) shown.ComboIconShow = false;
    }
}
