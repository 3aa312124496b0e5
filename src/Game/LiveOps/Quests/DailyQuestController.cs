using static Quillet.Game.EventQuestItem;

namespace Quillet.Game;

/// <summary>
/// The daily quests. New ones are chosen each day, and wait until there is room on the quests panel. The player never gets the same quest twice.
/// </summary>
public sealed class DailyQuestController() : ListedQuestController(PrefKeys.currentShowDailyQuest)
{
    private const string ConfigName = "DailyQuestEasy";

    /// <summary>The chosen quests for which there is no room on the list yet.</summary>
    private List<QuestItem> waitingQuests = [];

    // The finished quests. After a restart of the game, only their ids are known.
    private List<QuestItem> finishedCommonQuests = [];
    private List<QuestItem> finishedSpecialQuests = [];

    /// <summary>When new daily quests were last chosen, in the player's local time.</summary>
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

    /// <summary>Called when the player comes to the map. Chooses new daily quests once a day, and adds waiting quests to the list.</summary>
    public void GoToMapScene()
    {
        var now = Stage.Clock.Now;
        CorrectDrawTime(now);
        if (IsDrawDue(now)) DrawQuests();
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
            // Only the ids are stored, because the player finishes hundreds of quests in a year.
            CPlayerPrefs.SetObject(key, finishedQuests.ConvertAll(static finished => new { finished.itemID }));
        }
    }

    protected override IEnumerable<QuestItem> GetAllQuests() =>
        AppFacade.Instance.GetResourceManager.LoadLocalAsset<List<QuestItem>>($"{Const.ConfigBundleFolder}/{ConfigName}", ConfigName) ?? [];

    /// <summary>
    /// Returns whether new quests weren't chosen today yet. If the clock was set back, none are chosen until it reaches the time of the last choice again.
    /// Otherwise the player would get additional quests.
    /// </summary>
    private bool IsDrawDue(DateTime now) => lastDrawTime.Date != now.Date && now > lastDrawTime;

    /// <summary>
    /// If the computer's clock was far ahead at the last choice of quests, the player would have to wait until that date. This shortens the wait to one day
    /// at most.
    /// </summary>
    private void CorrectDrawTime(DateTime now)
    {
        if (lastDrawTime > now.AddDays(1)) SaveDrawTime(now);
    }

    private void SaveDrawTime(DateTime time)
    {
        lastDrawTime = time;
        CPlayerPrefs.SetLong(PrefKeys.refreshDailyQuestTime, DateTime.SpecifyKind(time, DateTimeKind.Local).ToBinary());
    }

    /// <summary>
    /// Chooses new daily quests that the player hasn't had yet, and adds them to the waiting list until it has enough of each difficulty.
    /// </summary>
    private void DrawQuests()
    {
        QuestItem[] usedQuests = [.. finishedCommonQuests, .. finishedSpecialQuests, .. showItems, .. waitingQuests];
        var usedIds = usedQuests.Select(static quest => quest.itemID).ToHashSet();
        foreach (var quest in GetAllQuests())
        {
            if (usedIds.Contains(quest.itemID) || HasEnough(waitingQuests, quest.DifficultDegree)) continue;
            quest.ItemState = EventQuestItemState.NotClaim;
            waitingQuests.Insert(FindInsertIndex(waitingQuests, quest), quest);
        }
        CPlayerPrefs.SetObject(PrefKeys.dailyQuestBackList, waitingQuests);
        SaveDrawTime(Stage.Clock.Now);
    }

    /// <summary>Moves waiting quests to the quests panel until the panel's list has enough of each difficulty.</summary>
    private void FillList()
    {
        foreach (var quest in waitingQuests.ToList())
        {
            if (HasEnough(showItems, quest.DifficultDegree)) continue;
            waitingQuests.Remove(quest);
            AddQuest(FindInsertIndex(showItems, quest), quest);
        }
        CPlayerPrefs.SetObject(PrefKeys.dailyQuestBackList, waitingQuests);
        SaveShowList();
    }

    /// <summary>Returns whether a list has no room for another quest of this difficulty. It can contain two common quests and a special one.</summary>
    private static bool HasEnough(List<QuestItem> list, DifficultyDegree difficulty)
    {
        var maxCount = difficulty == DifficultyDegree.Common ? 2 : 1;
        return list.Count(quest => quest.DifficultDegree == difficulty) >= maxCount;
    }

    /// <summary>Returns the index at which to insert a quest. Common quests come before special ones, and new ones after old ones.</summary>
    private static int FindInsertIndex(List<QuestItem> list, QuestItem quest) =>
        list.FindLastIndex(other => other.DifficultDegree <= quest.DifficultDegree) + 1;
}
