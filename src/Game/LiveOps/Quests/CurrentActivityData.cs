namespace Quillet.Game;

/// <summary>The activities on the map that the player takes part in. They stay hidden until the map has received the server's time.</summary>
public sealed class CurrentActivityData : IData
{
    /// <summary>
    /// How many ended activities stay stored. If the computer's clock is wrong, a running activity can seem to be over. It continues when the clock is right
    /// again.
    /// </summary>
    private const int MaxEndedActivities = 4;

    /// <summary>The ids of all activities that the player has ever joined. The player can't join the same activity twice.</summary>
    private List<string> joinedIds = [];

    /// <summary>The activities that the player has joined.</summary>
    public ActivityData ActivityData { get; private set; } = new();

    /// <summary>The number of activities that the map shows.</summary>
    public int ActivitysNum => ActivityData.Activities.Values.Count(static activity => activity.SelfProgress.showIcon);

    /// <summary>Whether the map has received the server's time. Activities are only shown while this is true.</summary>
    public bool ServerTimeSynchroed
    {
        get;
        set
        {
            field = value;
            HandleValidActivitys();
        }
    }

    private static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;

    public void Initilize()
    {
        ActivityData = CPlayerPrefs.GetObject(PrefKeys.PlayerActivityConfig, new ActivityData());
        // Some ended activities always stay stored. If there are none, the stored data was lost. The list of joined activities is then ignored, so that
        // the player may join today's activities again.
        if (ActivityData.Activities.Count > 0)
            joinedIds = CPlayerPrefs.GetObject<List<string>>(PrefKeys.ActivitysPlayerEverBeen, []);
    }

    public void SaveActivityData() => CPlayerPrefs.SetObject(PrefKeys.PlayerActivityConfig, ActivityData);

    /// <summary>Returns the activity of this kind that the player sees: one with unclaimed rewards, even if it is over, or else the running one.</summary>
    public ActivityItemData? Find(ActivityEnum kind)
    {
        ActivityItemData? running = null;
        foreach (var activity in ActivityData.Activities.Values)
        {
            if (!activity.IsOfKind(kind)) continue;
            if (activity.UnclaimedSteps.Any()) return activity;
            if (activity.SelfProgress.showIcon) running ??= activity;
        }
        return running;
    }

    public bool IsShown(ActivityEnum kind) => Find(kind)?.SelfProgress.showIcon == true;

    /// <summary>Returns the seconds until the activity of this kind ends, or 0 if there is none.</summary>
    public int GetSecondsLeft(ActivityEnum kind)
    {
        if (Find(kind)?.End is not { } end) return 0;
        return (int)Math.Max(0, Math.Ceiling((end - Stage.Clock.ServerNow).TotalSeconds));
    }

    /// <summary>
    /// Called with the activities from the server. Updates those that the player has joined, and joins new ones if the player meets their conditions.
    /// </summary>
    public void ChangeActivityData(ActivityData incoming)
    {
        foreach (var (id, offered) in incoming.Activities)
        {
            if (ActivityData.Activities.TryGetValue(id, out var joined)) offered.SelfProgress = joined.SelfProgress;
            else if (joinedIds.Contains(id) || !offered.IsOpenForPlayer) continue;
            else RecordJoined(id);
            ActivityData.Activities[id] = offered;
            offered.GetActivitysProgress();
        }
        HandleValidActivitys();
        SaveActivityData();
    }

    /// <summary>
    /// Shows the running activities, hides the others, and deletes old ones. Until the server's time is known, hides all and deletes none.
    /// </summary>
    /// <returns>Whether the map now shows other activities than before.</returns>
    public bool HandleValidActivitys()
    {
        var hasChanged = false;
        var endedCount = 0;
        foreach (var activity in ActivityData.Activities.Values)
        {
            var isShown = ServerTimeSynchroed && activity.IsRunning;
            hasChanged |= isShown != activity.SelfProgress.showIcon;
            activity.SelfProgress.showIcon = isShown;
            if (ServerTimeSynchroed && activity.IsOver) endedCount++;
        }
        if (endedCount > MaxEndedActivities) DeleteOldActivities();
        return hasChanged;
    }

    /// <summary>Credits the unclaimed rewards for all steps that the player has completed. Returns these steps.</summary>
    public List<ActivityItemGearData> ClaimRewards(ActivityItemData activity)
    {
        var steps = activity.UnclaimedSteps.ToList();
        if (steps.Count == 0) return steps;
        // The steps are marked before the rewards are given. Both are stored together, because each frame's changes are written as one transaction.
        foreach (var step in steps) activity.SelfProgress[step].IsClaimed = true;
        SaveActivityData();
        var source = activity.IsOfKind(ActivityEnum.Combo)
            ? PropStatisticsData.RewardLocation.activity_comb
            : PropStatisticsData.RewardLocation.activity_level;
        Prize.Give(source, [.. steps.SelectMany(static step => step.Gift.Prizes)]);
        return steps;
    }

    /// <summary>Counts something that the player has done for the activities on the map. Combos and levels also count for the quests.</summary>
    public void PlayerIncreaseActivityProgress(ActivityEnum kind, int amount)
    {
        if (kind == ActivityEnum.Combo) Quests.AddItemNum(Const.EventQuestType.COMBO, amount);
        if (kind == ActivityEnum.Level) Quests.AddItemNum(Const.EventQuestType.LEVEL, amount);
        if (ConsoleManager.Instance is not { OpenActivity: true }) return;
        var isFromLevel = kind is ActivityEnum.Combo or ActivityEnum.Level;
        if (isFromLevel && !CountsForActivities(PlayMode.Current)) return;
        try { IncreaseProgress(kind, amount); }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            ReportDataManager.AnlyTag("CurrentActivityData");
        }
    }

    /// <summary>Deletes the oldest activities that have ended. Activities with unclaimed rewards are kept.</summary>
    private void DeleteOldActivities()
    {
        var old = ActivityData.Activities
            .Where(static entry => entry.Value.IsOver)
            .OrderByDescending(static entry => entry.Value.End)
            .Skip(MaxEndedActivities)
            .Where(static entry => !entry.Value.UnclaimedSteps.Any())
            .ToList();
        foreach (var (id, _) in old) ActivityData.Activities.Remove(id);
        if (old.Count > 0) SaveActivityData();
    }

    /// <summary>Adds progress to all running activities of this kind.</summary>
    private void IncreaseProgress(ActivityEnum kind, int amount)
    {
        var hasCounted = false;
        foreach (var activity in ActivityData.Activities.Values)
        {
            if (!activity.IsOfKind(kind) || !activity.IsRunning) continue;
            activity.IncreaseProgress(kind, amount);
            hasCounted = true;
        }
        if (hasCounted) SaveActivityData();
    }

    /// <summary>
    /// Returns whether a win counts for the activities. Replayed levels only count if the player has already won all levels of the word game.
    /// </summary>
    private static bool CountsForActivities(PlayMode mode) =>
        mode.IsNewestLevel || (mode.HasClassicLevels && Data.LevelData.HasPassAllLevel());

    private void RecordJoined(string id)
    {
        joinedIds.Add(id);
        CPlayerPrefs.SetObject(PrefKeys.ActivitysPlayerEverBeen, joinedIds);
        ReportDataManager.PlayerJoinActivity(id);
    }
}
