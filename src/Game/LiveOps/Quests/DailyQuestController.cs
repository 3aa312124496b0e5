using static Quillet.Game.EventQuestItem;

namespace Quillet.Game;

/// <summary>
/// The daily quests. Each day brings new ones, which wait in <see cref="backItems"/> until there is room on the list. The player never gets the
/// same quest twice.
/// </summary>
public sealed class DailyQuestController() : ListedQuestController(PrefKeys.currentShowDailyQuest)
{
    private const string DailyQuestEasy = nameof(DailyQuestEasy);

    private List<QuestItem> backItems = [];
    private List<QuestItem> finishedNormalLists = [], finishedSpecialLists = [];
    /// <summary>When new quests were drawn last, in the player's local time.</summary>
    private DateTime refreshTime;

    /// <summary>How many quests of a difficulty may be listed, and how many may wait.</summary>
    private static int GetMaxCount(DifficultyDegree difficulty) => difficulty == DifficultyDegree.Common ? 2 : 1;

    public override void Init()
    {
        base.Init();
        backItems = ReadList(PrefKeys.dailyQuestBackList);
        finishedNormalLists = ReadList(PrefKeys.finishedDailyQuestNormals);
        finishedSpecialLists = ReadList(PrefKeys.finishedDailyQuestSpecials);
        refreshTime = CUtils.TryOrDefault(static () => DateTime.FromBinary(CPlayerPrefs.GetLong(PrefKeys.refreshDailyQuestTime)), default);
        GoToMapScene();
    }

    /// <summary>Draws new quests if it is another day, and fills the list.</summary>
    public void GoToMapScene()
    {
        if (CanRefresh()) Draw();
        SupplementShowListFromBackList();
    }

    public override bool UserClaimed(QuestItem qt)
    {
        if (!showItems.Remove(qt)) return false;
        SupplementShowListFromBackList();
        return true;
    }

    protected override IEnumerable<QuestItem> SelectCounted(IEnumerable<QuestItem> matching) => matching;

    protected override void OnFinished(QuestItem quest)
    {
        var (finished, key) = quest.DifficultDegree == DifficultyDegree.Common
            ? (finishedNormalLists, PrefKeys.finishedDailyQuestNormals)
            : (finishedSpecialLists, PrefKeys.finishedDailyQuestSpecials);
        finished.Add(quest);
        // Only the ids are stored, since the list grows by hundreds of quests in a year.
        CPlayerPrefs.SetObject(key, finished.ConvertAll(static item => new { item.itemID }));
    }

    /// <summary>Whether new quests are due, which happens once a day. After the clock was set back, there are none until the time of the last draw.</summary>
    private bool CanRefresh()
    {
        var now = Stage.Clock.Now;
        // The clock was far ahead at the last draw. The player waits for a day now, not until that date.
        if (refreshTime > now.AddDays(1)) SaveRefreshTime(now);
        return refreshTime.Date != now.Date && now > refreshTime;
    }

    private void SaveRefreshTime(DateTime time)
    {
        refreshTime = time;
        CPlayerPrefs.SetLong(PrefKeys.refreshDailyQuestTime, DateTime.SpecifyKind(time, DateTimeKind.Local).ToBinary());
    }

    /// <summary>Puts the next unused quests of the configuration on the waiting list, until it has enough of each difficulty.</summary>
    private void Draw()
    {
        var usedIds = new[] { finishedNormalLists, finishedSpecialLists, showItems, backItems }
            .SelectMany(static list => list).Select(static quest => quest.itemID).ToHashSet();
        foreach (var quest in GetAllQuests())
        {
            if (usedIds.Contains(quest.itemID) || HasEnough(backItems, quest.DifficultDegree)) continue;
            quest.ItemState = EventQuestItemState.NotClaim;
            backItems.Insert(FindInsertIndex(backItems, quest), quest);
        }
        CPlayerPrefs.SetObject(PrefKeys.dailyQuestBackList, backItems);
        SaveRefreshTime(Stage.Clock.Now);
    }

    private void SupplementShowListFromBackList()
    {
        foreach (var quest in backItems.ToList())
        {
            if (HasEnough(showItems, quest.DifficultDegree)) continue;
            quest.ItemState = EventQuestItemState.Claimed;
            backItems.Remove(quest);
            InsertQuest(FindInsertIndex(showItems, quest), quest);
        }
        CPlayerPrefs.SetObject(PrefKeys.dailyQuestBackList, backItems);
        SaveShowList();
    }

    private static bool HasEnough(List<QuestItem> list, DifficultyDegree difficulty) =>
        list.Count(quest => quest.DifficultDegree == difficulty) >= GetMaxCount(difficulty);

    /// <summary>Returns where a quest belongs on a list: after all others of its difficulty, and common ones before special ones.</summary>
    private static int FindInsertIndex(List<QuestItem> list, QuestItem quest) =>
        list.FindLastIndex(other => other.DifficultDegree <= quest.DifficultDegree) + 1;

    protected override IEnumerable<QuestItem> GetAllQuests() =>
        AppFacade.Instance.GetResourceManager.LoadLocalAsset<List<QuestItem>>($"{Const.ConfigBundleFolder}/{DailyQuestEasy}", DailyQuestEasy) ?? [];
}
