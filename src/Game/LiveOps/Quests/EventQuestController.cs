namespace Quillet.Game;

/// <summary>
/// The event quests, which have a time limit. The player has several of them at once. When a quest has expired or its reward is claimed, another quest
/// replaces it.
/// </summary>
public sealed class EventQuestController : CommonController
{
    private const string ConfigName = "EventEasy";

    /// <summary>The queues of event quests, separated by "|". A queue contains the ids of quests, which the player gets one after the other.</summary>
    private const string DefaultQueues = "123,124,125|124,125,123|125,123,124";

    /// <summary>All event quests of the game's configuration, by their ids.</summary>
    private Dictionary<string, EventItem> configuredQuests = [];

    /// <summary>The ids of the quests in each queue.</summary>
    private string[][] queues = [];

    /// <summary>For each queue, the index of the quest that comes next.</summary>
    private Dictionary<int, int> nextIndexes = [];

    /// <summary>The player's current event quests. The key is the number of the queue from which the quest comes.</summary>
    public SortedDictionary<string, EventItem> CurrentItems { get; private set; } = [];

    public bool hasAnyItemNeverShow =>
        CurrentItems.Values.Any(static quest => quest.showState == EventQuestItem.ShowingState.NotShowed);

    private static bool IsUnlocked => Data.LevelData.CurrentAbsUnlockLevel >= Const.EventsOpenLevel;

    public override void Init()
    {
        configuredQuests = AppFacade.Instance.GetResourceManager
            .LoadLocalAsset<Dictionary<string, EventItem>>($"{Const.ConfigBundleFolder}/{ConfigName}", ConfigName) ?? [];
        queues = ParseQueues(CPlayerPrefs.GetString(PrefKeys.EventItemQueue, DefaultQueues));
        nextIndexes = CPlayerPrefs.GetObject<Dictionary<int, int>>(PrefKeys.EventItempos, []);
        CurrentItems = CPlayerPrefs.GetObject<SortedDictionary<string, EventItem>>(PrefKeys.EventCurentItems, []);
        CreatCurrentItems();
    }

    /// <summary>Stores the queues of event quests that the server has sent. They are used from the next start of the game on.</summary>
    /// <param name="queues">The queues in the same format as <see cref="DefaultQueues"/>.</param>
    public static void SaveConfig(string queues) => CPlayerPrefs.SetString(PrefKeys.EventItemQueue, queues);

    public int FinishAndNotRewardCount() => CurrentItems.Values.Count(static quest => quest.EventQuestItemFinished());

    /// <summary>Starts the next quest of each queue from which the player has no quest at present.</summary>
    public void CreatCurrentItems()
    {
        if (!IsUnlocked) return;
        for (var i = 0; i < queues.Length; i++)
            if (queues[i].Length > 0 && !CurrentItems.ContainsKey($"{i}")) BeginNextQuest(i);
        SaveLocalConfig();
    }

    public void SaveLocalConfig()
    {
        CPlayerPrefs.SetObject(PrefKeys.EventItempos, nextIndexes);
        CPlayerPrefs.SetObject(PrefKeys.EventCurentItems, CurrentItems);
    }

    /// <summary>Replaces the event quests that have expired. Finished quests stay until the player claims their reward.</summary>
    public void RemoveExpired()
    {
        if (!IsUnlocked) return;
        foreach (var (queueKey, quest) in CurrentItems.ToList())
            if (quest.TimeLeft == TimeSpan.Zero && !quest.EventQuestItemFinished()) ReplaceQuest(queueKey);
    }

    /// <summary>Gives the player the reward of a finished quest. The next quest replaces the finished one, so its reward can't be claimed twice.</summary>
    public bool ClickGetReward(EventItem quest)
    {
        if (!quest.EventQuestItemFinished() || !CurrentItems.ContainsValue(quest)) return false;
        ReplaceQuest(CurrentItems.First(entry => entry.Value == quest).Key);
        quest.GiveReward();
        return true;
    }

    public override void EarnedCoins(int count) => AddProgress(Const.EventQuestType.COIN, count);
    public override void PassedLevel() => AddProgress(Const.EventQuestType.LEVEL, 1);
    public override void FoundBonusWord() => AddProgress(Const.EventQuestType.BOUNS, 1);
    public override void InvitedFriends(int count) => AddProgress(Const.EventQuestType.INVITEDFRIENDS, count);

    private static string[][] ParseQueues(string text) =>
        Array.ConvertAll(text.Split('|'), static queue => queue == "" ? [] : queue.Split(','));

    private void ReplaceQuest(string queueKey)
    {
        CurrentItems.Remove(queueKey);
        SaveLocalConfig();
        CreatCurrentItems();
    }

    /// <summary>Starts the next quest of a queue. After the last quest, the queue starts again.</summary>
    private void BeginNextQuest(int queueIndex)
    {
        var queue = queues[queueIndex];
        var index = nextIndexes.GetValueOrDefault(queueIndex);
        if (index >= queue.Length) index = 0;
        if (!configuredQuests.TryGetValue(queue[index], out var quest))
        {
            // "There is no quest with this id: "
            KeelLog.Log.Info("不存在这个任务ID" + queue[index]);
            return;
        }
        CurrentItems[$"{queueIndex}"] = quest.CreateStartedCopy();
        nextIndexes[queueIndex] = index + 1;
    }

    private void AddProgress(Const.EventQuestType type, int amount)
    {
        foreach (var quest in CurrentItems.Values)
            if (quest.itemType == type && !quest.EventQuestItemFinished()) quest.addSubTaskCount(amount);
        SaveLocalConfig();
    }
}
