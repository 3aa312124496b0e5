using static Quillet.Game.EventQuestItem;

namespace Quillet.Game;

/// <summary>
/// Chains of quests that ask for more and more: levels, combos, points, bonus words. One of each chain is listed; the next
/// one goes on where it has come to.
/// </summary>
public sealed class QuestController() : ListedQuestController(PrefKeys.mapSideQuestCurrentShow)
{
    private const string Quests = nameof(Quests);

    private readonly Dictionary<string, int> questCounts = [];
    private List<List<QuestItem>> QuestLists = [];
    private Dictionary<string, QuestItem> finishedQuestItems = [];

    public override void Init()
    {
        QuestLists = AppFacade.Instance.GetResourceManager.LoadLocalAsset<List<List<QuestItem>>>($"{Const.ConfigBundleFolder}/{Quests}", Quests) ?? [];
        base.Init();
        finishedQuestItems = CPlayerPrefs.GetObject<Dictionary<string, QuestItem>>(PrefKeys.mapSideQuestsFinished, []);
        foreach (var quest in finishedQuestItems.Values.Concat(showItems)) OnCounted(quest);
        // All at the first start, and later those that a new version brings.
        var (before, begun) = (showItems.Count, showItems.Select(static quest => quest.ClassKey).ToHashSet());
        foreach (var chain in QuestLists.Where(chain => !chain.Exists(quest => begun.Contains(quest.ClassKey))))
            if (chain.Find(IsLeft) is { } first) Begin(showItems.Count, first);
        if (showItems.Count > before) SaveShowList();
    }

    public override bool UserClaimed(QuestItem qt)
    {
        var place = showItems.IndexOf(qt);
        if (place < 0) return false;
        showItems.RemoveAt(place);
        if (Next(qt) is { } next) Begin(place, next);
        SaveShowList();
        return true;
    }

    protected override IEnumerable<QuestItem> GetAllQuests() => QuestLists.SelectMany(static chain => chain);

    /// <summary>Of two quests of a class only the upper one counts.</summary>
    protected override IEnumerable<QuestItem> SelectCounted(IEnumerable<QuestItem> matching) => matching.Take(1);

    protected override void OnCounted(QuestItem quest) =>
        questCounts[quest.ClassKey] = Math.Max(questCounts.GetValueOrDefault(quest.ClassKey), quest.CurrentSubTaskFinishCount);

    protected override void OnFinished(QuestItem quest)
    {
        if (finishedQuestItems.TryAdd(quest.ItemKey, quest)) CPlayerPrefs.SetObject(PrefKeys.mapSideQuestsFinished, finishedQuestItems);
    }

    private QuestItem? Next(QuestItem quest) => QuestLists.Find(chain => chain[0].ClassKey == quest.ClassKey)
        ?.Find(next => IsLeft(next) && int.TryParse(next.itemID, out var number) && int.TryParse(quest.itemID, out var last) && number > last);

    /// <summary>None comes twice, also where a new version has put one before those that are done.</summary>
    private bool IsLeft(QuestItem quest) => !finishedQuestItems.ContainsKey(quest.ItemKey);

    /// <summary>What was done beyond the aim of the one before counts for it.</summary>
    private void Begin(int place, QuestItem quest)
    {
        quest.ItemState = EventQuestItemState.Claimed;
        InsertQuest(place, quest);
        quest.CurrentSubTaskFinishCount = questCounts.GetValueOrDefault(quest.ClassKey);
        if (quest.EventQuestItemFinished()) OnFinished(quest);
    }
}
