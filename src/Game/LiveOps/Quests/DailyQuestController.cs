using static Quillet.Game.EventQuestItem;

namespace Quillet.Game;

/// <summary>
/// Two small quests a day. Those that find no place on the list wait for it; a quest that was given out once never comes
/// again.
/// </summary>
public sealed class DailyQuestController() : ListedQuestController(PrefKeys.currentShowDailyQuest)
{
    private const string DailyQuestEasy = nameof(DailyQuestEasy);

    /// <summary>How many of a kind may be listed, and how many may wait after a draw: common ones and special ones.</summary>
    private static int Most(DifficultyDegree kind) => kind == DifficultyDegree.Common ? 2 : 1;

    private List<QuestItem> backItems = [];
    private List<QuestItem> finishedNormalLists = [], finishedSpecialLists = [];
    private DateTime refreshTime;

    public override void Init()
    {
        base.Init();
        backItems = ReadList(PrefKeys.dailyQuestBackList);
        finishedNormalLists = ReadList(PrefKeys.finishedDailyQuestNormals);
        finishedSpecialLists = ReadList(PrefKeys.finishedDailyQuestSpecials);
        refreshTime = CUtils.TryOrDefault(static () => DateTime.FromBinary(CPlayerPrefs.GetLong(PrefKeys.refreshDailyQuestTime)), default);
        GoToMapScene();
    }

    /// <summary>Looks whether the day brings new quests, and fills the list.</summary>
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
        // Hundreds in a year, of which only the ids are asked for.
        CPlayerPrefs.SetObject(key, finished.ConvertAll(static one => new { one.itemID }));
    }

    /// <summary>Once a day. After the clock was set back, not before it has passed the last draw again.</summary>
    private bool CanRefresh()
    {
        var now = Stage.Clock.Now;
        // Who has put a clock right that was far ahead waits a day, not until then.
        if (refreshTime > now.AddDays(1)) NoteDraw(now);
        return refreshTime.Date != now.Date && now > refreshTime;
    }

    private void NoteDraw(DateTime time) =>
        CPlayerPrefs.SetLong(PrefKeys.refreshDailyQuestTime, DateTime.SpecifyKind(refreshTime = time, DateTimeKind.Local).ToBinary());

    /// <summary>The next quests of the pool that were never given out wait from now on, unless enough wait already.</summary>
    private void Draw()
    {
        var used = new[] { finishedNormalLists, finishedSpecialLists, showItems, backItems }
            .SelectMany(static list => list).Select(static quest => quest.itemID).ToHashSet();
        foreach (var quest in GetAllQuests())
        {
            if (used.Contains(quest.itemID)) continue;
            if (backItems.Count(other => other.DifficultDegree == quest.DifficultDegree) >= Most(quest.DifficultDegree)) continue;
            quest.ItemState = EventQuestItemState.NotClaim;
            backItems.Insert(PlaceIn(backItems, quest), quest);
        }
        CPlayerPrefs.SetObject(PrefKeys.dailyQuestBackList, backItems);
        NoteDraw(Stage.Clock.Now);
    }

    private void SupplementShowListFromBackList()
    {
        foreach (var quest in backItems.ToList())
        {
            if (showItems.Count(other => other.DifficultDegree == quest.DifficultDegree) >= Most(quest.DifficultDegree)) continue;
            quest.ItemState = EventQuestItemState.Claimed;
            backItems.Remove(quest);
            InsertQuest(PlaceIn(showItems, quest), quest);
        }
        CPlayerPrefs.SetObject(PrefKeys.dailyQuestBackList, backItems);
        SaveShowList();
    }

    /// <summary>Behind those of its kind; special ones stand last.</summary>
    private static int PlaceIn(List<QuestItem> list, QuestItem quest) => list.FindLastIndex(other => other.DifficultDegree <= quest.DifficultDegree) + 1;

    protected override IEnumerable<QuestItem> GetAllQuests() =>
        AppFacade.Instance.GetResourceManager.LoadLocalAsset<List<QuestItem>>($"{Const.ConfigBundleFolder}/{DailyQuestEasy}", DailyQuestEasy) ?? [];
}
