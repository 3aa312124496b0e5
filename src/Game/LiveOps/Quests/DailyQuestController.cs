using static Quillet.Game.EventQuestItem;

namespace Quillet.Game;

/// <summary>
/// The daily quests. Each day brings new ones, which wait in <see cref="waitingQuests"/> until there is room on the list of the quests panel. The
/// player never gets the same quest twice.
/// </summary>
public sealed class DailyQuestController() : ListedQuestController(PrefKeys.currentShowDailyQuest)
{
    private const string ConfigName = "DailyQuestEasy";

    private List<QuestItem> waitingQuests = [];
    // After a restart, only the ids of the finished quests are known.
    private List<QuestItem> finishedCommonQuests = [], finishedSpecialQuests = [];

    /// <summary>When new quests were drawn last, in the player's local time.</summary>
    private DateTime lastDrawTime;

    public override void Init()
    {
        base.Init();
        waitingQuests = ReadList(PrefKeys.dailyQuestBackList);
        finishedCommonQuests = ReadList(PrefKeys.finishedDailyQuestNormals);
        finishedSpecialQuests = ReadList(PrefKeys.finishedDailyQuestSpecials);
        lastDrawTime = CUtils.TryOrDefault(static () => DateTime.FromBinary(CPlayerPrefs.GetLong(PrefKeys.refreshDailyQuestTime)), default);
        GoToMapScene();
    }

    /// <summary>Draws new daily quests if it is another day, and fills the list.</summary>
    public void GoToMapScene()
    {
        if (IsDrawDue()) DrawQuests();
        FillList();
    }

    public override bool UserClaimed(QuestItem quest)
    {
        if (!showItems.Remove(quest)) return false;
        FillList();
        return true;
    }

    protected override IEnumerable<QuestItem> SelectCounted(IEnumerable<QuestItem> matching) => matching;

    protected override void OnFinished(QuestItem quest)
    {
        if (quest.DifficultDegree == DifficultyDegree.Common) AddFinished(finishedCommonQuests, PrefKeys.finishedDailyQuestNormals);
        else AddFinished(finishedSpecialQuests, PrefKeys.finishedDailyQuestSpecials);

        void AddFinished(List<QuestItem> finishedQuests, string key)
        {
            finishedQuests.Add(quest);
            // Only the ids are stored, since the list grows by hundreds of quests in a year.
            CPlayerPrefs.SetObject(key, finishedQuests.ConvertAll(static finished => new { finished.itemID }));
        }
    }

    protected override IEnumerable<QuestItem> GetAllQuests() =>
        AppFacade.Instance.GetResourceManager.LoadLocalAsset<List<QuestItem>>($"{Const.ConfigBundleFolder}/{ConfigName}", ConfigName) ?? [];

    /// <summary>
    /// Returns whether it is time for new quests, once a day. If the clock was set back, the player has to wait until the time of the last draw.
    /// </summary>
    private bool IsDrawDue()
    {
        var now = Stage.Clock.Now;
        // If the clock was far ahead at the last draw, the player waits for one day, not until that date.
        if (lastDrawTime > now.AddDays(1)) SaveDrawTime(now);
        return lastDrawTime.Date != now.Date && now > lastDrawTime;
    }

    private void SaveDrawTime(DateTime time)
    {
        lastDrawTime = time;
        CPlayerPrefs.SetLong(PrefKeys.refreshDailyQuestTime, DateTime.SpecifyKind(time, DateTimeKind.Local).ToBinary());
    }

    /// <summary>Puts the next unused quests of the configuration on the waiting list, until the list has enough of each difficulty.</summary>
    private void DrawQuests()
    {
        var usedIds = new[] { finishedCommonQuests, finishedSpecialQuests, showItems, waitingQuests }
            .SelectMany(static list => list).Select(static quest => quest.itemID).ToHashSet();
        foreach (var quest in GetAllQuests())
        {
            if (usedIds.Contains(quest.itemID) || HasEnough(waitingQuests, quest.DifficultDegree)) continue;
            quest.ItemState = EventQuestItemState.NotClaim;
            waitingQuests.Insert(FindInsertIndex(waitingQuests, quest), quest);
        }
        CPlayerPrefs.SetObject(PrefKeys.dailyQuestBackList, waitingQuests);
        SaveDrawTime(Stage.Clock.Now);
    }

    /// <summary>Moves quests from the waiting list to the list of the quests panel, until that has enough of each difficulty.</summary>
    private void FillList()
    {
        foreach (var quest in waitingQuests.ToList())
        {
            if (HasEnough(showItems, quest.DifficultDegree)) continue;
            quest.ItemState = EventQuestItemState.Claimed;
            waitingQuests.Remove(quest);
            InsertQuest(FindInsertIndex(showItems, quest), quest);
        }
        CPlayerPrefs.SetObject(PrefKeys.dailyQuestBackList, waitingQuests);
        SaveShowList();
    }

    /// <summary>Returns whether a list contains as many quests of a difficulty as it may: two common ones and a special one.</summary>
    private static bool HasEnough(List<QuestItem> list, DifficultyDegree difficulty)
    {
        var maxCount = difficulty == DifficultyDegree.Common ? 2 : 1;
        return list.Count(quest => quest.DifficultDegree == difficulty) >= maxCount;
    }

    /// <summary>Returns where a quest belongs on a list: after all others of its difficulty, and common ones before special ones.</summary>
    private static int FindInsertIndex(List<QuestItem> list, QuestItem quest) =>
        list.FindLastIndex(other => other.DifficultDegree <= quest.DifficultDegree) + 1;
}
