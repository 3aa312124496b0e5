namespace Quillet.Game;

/// <summary>The map activities that the player takes part in. They are shown while the map knows the server's time.</summary>
public sealed class CurrentActivityData : IData
{
    /// <summary>So many stay when they seem over. Where only the clock went ahead, they go on once it is right.</summary>
    private const int MostAside = 4;

    /// <summary>Whoever took part in one can't join it again.</summary>
    private List<string> Activitys_Player_everbeen = [];

    public ActivityData ActivityData { get; private set; } = new();

    public bool ServerTimeSynchroed
    {
        get;
        set
        {
            field = value;
            HandleValidActivitys();
        }
    }

    public void Initilize()
    {
        ActivityData = CPlayerPrefs.GetObject(PrefKeys.PlayerActivityConfig, new ActivityData());
        // The last ones stay on record. Without any it was lost, and those of today begin anew.
        if (ActivityData.activitys.Count > 0) Activitys_Player_everbeen = CPlayerPrefs.GetObject<List<string>>(PrefKeys.ActivitysPlayerEverBeen, []);
    }

    public void SaveActivityData() => CPlayerPrefs.SetObject(PrefKeys.PlayerActivityConfig, ActivityData);

    /// <summary>The one of a kind that the map has to do with now: one that owes something, or else the one that runs.</summary>
    public ActivityItemData? Find(ActivityEnum kind)
    {
        ActivityItemData? running = null;
        foreach (var activity in ActivityData.activitys.Values)
        {
            if (!activity.IsOfKind(kind)) continue;
            if (activity.UnclaimedSteps.Any()) return activity;
            if (activity.SelfProgress.showIcon) running ??= activity;
        }
        return running;
    }

    public bool IsShown(ActivityEnum kind) => Find(kind)?.SelfProgress.showIcon == true;

    /// <summary>How many the map shows.</summary>
    public int ActivitysNum => ActivityData.activitys.Values.Count(static activity => activity.SelfProgress.showIcon);

    /// <summary>Seconds until the running one of that kind ends.</summary>
    public int GetSecondsLeft(ActivityEnum kind) => Find(kind)?.End is { } end ? (int)Math.Max(0, Math.Ceiling((end - Stage.Clock.ServerNow).TotalSeconds)) : 0;

    /// <summary>Takes on what the server offers: its own changes, and what is new to the player and open to them.</summary>
    public void ChangeActivityData(ActivityData incoming)
    {
        foreach (var (id, offered) in incoming.activitys)
        {
            if (ActivityData.activitys.TryGetValue(id, out var joined)) offered.SelfProgress = joined.SelfProgress;
            else if (Activitys_Player_everbeen.Contains(id) || !IsOpen(offered)) continue;
            else RecordActivityID(id);
            ActivityData.activitys[id] = offered;
            offered.GetActivitysProgress();
        }
        HandleValidActivitys();
        SaveActivityData();
    }

    /// <summary>
    /// Hides those whose time is over, and lets go of the oldest once they are paid.
    /// One that hasn't begun waits; while the server's time isn't known, all rest.
    /// </summary>
    /// <returns>Whether the map shows others than before.</returns>
    public bool HandleValidActivitys()
    {
        var (changed, aside) = (false, 0);
        foreach (var activity in ActivityData.activitys.Values)
        {
            var shows = ServerTimeSynchroed && IsDue(activity);
            changed |= shows != activity.SelfProgress.showIcon;
            activity.SelfProgress.showIcon = shows;
            if (ServerTimeSynchroed && IsOver(activity)) aside++;
        }
        if (aside > MostAside) LetGo();
        return changed;
    }

    private void LetGo()
    {
        var over = ActivityData.activitys.Where(one => IsOver(one.Value))
            .OrderByDescending(static one => one.Value.End).Skip(MostAside).Where(static one => !one.Value.UnclaimedSteps.Any()).ToList();
        foreach (var (id, _) in over) ActivityData.activitys.Remove(id);
        if (over.Count > 0) SaveActivityData();
    }

    /// <summary>Pays each step that was reached, once. All of it is stored when this returns.</summary>
    public List<ActivityItemGearData> ClaimRewards(ActivityItemData activity)
    {
        var owed = activity.UnclaimedSteps.ToList();
        if (owed.Count == 0) return owed;
        foreach (var gear in owed) activity.SelfProgress[gear].rewarded = true;
        SaveActivityData();
        Prize.Give(activity.IsOfKind(ActivityEnum.Combo) ? PropStatisticsData.RewardLocation.activity_comb : PropStatisticsData.RewardLocation.activity_level,
            [.. owed.SelectMany(static gear => gear.Gift.Prizes)]);
        return owed;
    }

    /// <summary>
    /// Tells quests and activities what the player did.
    /// Levels and combos count for activities only in the newest level of what is played, or on a road that is won to its end.
    /// </summary>
    public void PlayerIncreaseActivityProgress(ActivityEnum activity, int progress)
    {
        if (activity == ActivityEnum.Combo) AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.COMBO, progress);
        if (activity == ActivityEnum.Level) AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.LEVEL, progress);
        if (ConsoleManager._instacne is not { OpenActivity: true }) return;
        if (activity is ActivityEnum.Combo or ActivityEnum.Level
            && !PlayMode.Current.IsNewestLevel && !(PlayMode.Current.HasClassicLevels && Data.LevelData.HasPassAllLevel()))
        {
            return;
        }
        try
        {
            var counted = false;
            foreach (var joined in ActivityData.activitys.Values)
            {
                if (!joined.IsOfKind(activity) || !IsDue(joined)) continue;
                joined.IncreaseProgress(activity, progress);
                counted = true;
            }
            if (counted) SaveActivityData();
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

    private bool IsDue(ActivityItemData activity) => activity.Start <= Stage.Clock.ServerNow && Stage.Clock.ServerNow <= activity.End && IsForThisVersion(activity);

    /// <summary>Also when its time can't be read, or its version is gone.</summary>
    private bool IsOver(ActivityItemData activity) =>
        activity.Start is null || activity.End is not { } end || end < Stage.Clock.ServerNow || !IsForThisVersion(activity);
}
