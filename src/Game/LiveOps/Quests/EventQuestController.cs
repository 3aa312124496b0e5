namespace Quillet.Game;

/// <summary>
/// Quests with a clock. Each of some slots holds one and takes the next of its queue when the time is over or the reward is
/// taken.
/// </summary>
public sealed class EventQuestController : CommonController
{
    private const int FirstLevel = Const.EventsOpenLevel;
    private const string EventEasy = nameof(EventEasy);
    private const string DefaultQueue = "123,124,125|124,125,123|125,123,124";

    private Dictionary<string, EventItem> Easy1Dictionary = [];
    private string configs = "";
    /// <summary>By slot, the place in its queue of the quest that comes next.</summary>
    private Dictionary<int, int> itemPos = [];

    /// <summary>By slot.</summary>
    public SortedDictionary<string, EventItem> CurrentItems { get; private set; } = [];

    public bool hasAnyItemNeverShow => CurrentItems.Values.Any(static quest => quest.showState == EventQuestItem.ShowingState.NotShowed);

    private static bool CanFill => Data.LevelData.CurrentAbsUnlockLevel >= FirstLevel;

    public override void Init()
    {
        Easy1Dictionary = AppFacade.Instance.GetResourceManager
            .LoadLocalAsset<Dictionary<string, EventItem>>($"{Const.ConfigBundleFolder}/{EventEasy}", EventEasy) ?? [];
        configs = CPlayerPrefs.GetString(PrefKeys.EventItemQueue, DefaultQueue);
        itemPos = CPlayerPrefs.GetObject<Dictionary<int, int>>(PrefKeys.EventItempos, []);
        CurrentItems = CPlayerPrefs.GetObject<SortedDictionary<string, EventItem>>(PrefKeys.EventCurentItems, []);
        CreatCurrentItems();
    }

    /// <summary>The server's queues, from the next start on.</summary>
    public static void SaveConfig(string queue) => CPlayerPrefs.SetString(PrefKeys.EventItemQueue, queue);

    public int FinishAndNotRewardCount() => CurrentItems.Values.Count(static quest => quest.EventQuestItemFinished());

    /// <summary>Fills the slots that are empty.</summary>
    public void CreatCurrentItems()
    {
        if (!CanFill) return;
        foreach (var (slot, queue) in configs.Split('|').Index())
            if (queue != "" && !CurrentItems.ContainsKey($"{slot}")) Fill(slot, queue.Split(','));
        SaveLocalConfig();
    }

    public void SaveLocalConfig()
    {
        CPlayerPrefs.SetObject(PrefKeys.EventItempos, itemPos);
        CPlayerPrefs.SetObject(PrefKeys.EventCurentItems, CurrentItems);
    }

    /// <summary>Lets those go whose time is over. A finished one waits for its reward to be taken.</summary>
    public void RemoveExpired()
    {
        if (!CanFill) return;
        foreach (var (slot, quest) in CurrentItems.ToList())
            if (quest.TimeLeft == TimeSpan.Zero && !quest.EventQuestItemFinished()) OnItemEnd(slot);
    }

    /// <summary>Takes a finished quest's reward, once: in the same moment the next one takes its slot.</summary>
    public bool ClickGetReward(EventItem quest)
    {
        if (!quest.EventQuestItemFinished() || CurrentItems.FirstOrDefault(slot => slot.Value == quest).Key is not { } slot) return false;
        OnItemEnd(slot);
        quest.GiveReward();
        return true;
    }

    public override void GetCoin(int coinCount) => Count(Const.EventQuestType.COIN, coinCount);
    public override void PassedLevel() => Count(Const.EventQuestType.LEVEL, 1);
    public override void GetBonus() => Count(Const.EventQuestType.BOUNS, 1);
    public override void InviteFriend(int count) => Count(Const.EventQuestType.INVITEDFRIENDS, count);

    private void OnItemEnd(string itemName)
    {
        CurrentItems.Remove(itemName);
        SaveLocalConfig();
        CreatCurrentItems();
    }

    private void Fill(int slot, string[] queue)
    {
        var place = itemPos.GetValueOrDefault(slot);
        if (place >= queue.Length) place = 0;
        if (!Easy1Dictionary.TryGetValue(queue[place], out var quest))
        {
            KeelLog.Log.Info("不存在这个任务ID" + queue[place]);
            return;
        }
        CurrentItems[$"{slot}"] = quest.CreateStartedCopy();
        itemPos[slot] = place + 1;
    }

    private void Count(Const.EventQuestType type, int steps)
    {
        foreach (var quest in CurrentItems.Values)
            if (quest.itemType == type && !quest.EventQuestItemFinished()) quest.addSubTaskCount(steps);
        SaveLocalConfig();
    }
}
