using static Quillet.Game.EventQuestItem;

namespace Quillet.Game;

/// <summary>
/// Chains of quests with rising targets: for levels, combos, points and bonus words. One quest of each chain is listed at a time. When its reward is
/// claimed, the next quest of the chain replaces it and continues with the same progress.
/// </summary>
public sealed class QuestController() : ListedQuestController(PrefKeys.mapSideQuestCurrentShow)
{
    private const string ConfigName = "Quests";

    /// <summary>The player's highest progress in each class of quests, see <see cref="QuestItem.ClassKey"/>.</summary>
    private readonly Dictionary<string, int> progressByClass = [];

    /// <summary>The chains of quests from the game's configuration.</summary>
    private List<List<QuestItem>> chains = [];

    /// <summary>The finished quests by their <see cref="QuestItem.ItemKey"/>.</summary>
    private Dictionary<string, QuestItem> finishedQuests = [];

    public override void Init()
    {
        chains = AppFacade.Instance.GetResourceManager.LoadLocalAsset<List<List<QuestItem>>>($"{Const.ConfigBundleFolder}/{ConfigName}", ConfigName) ?? [];
        base.Init();
        finishedQuests = CPlayerPrefs.GetObject<Dictionary<string, QuestItem>>(PrefKeys.mapSideQuestsFinished, []);
        foreach (var quest in finishedQuests.Values.Concat(showItems)) OnCounted(quest);
        BeginNewChains();
    }

    public override bool UserClaimed(QuestItem quest)
    {
        var index = showItems.IndexOf(quest);
        if (index < 0) return false;
        showItems.RemoveAt(index);
        if (FindNext(quest) is { } next) BeginQuest(index, next);
        SaveShowList();
        return true;
    }

    protected override IEnumerable<QuestItem> GetAllQuests() => chains.SelectMany(static chain => chain);

    /// <summary>If several listed quests count the same event, only the first one makes progress.</summary>
    protected override IEnumerable<QuestItem> SelectCounted(IEnumerable<QuestItem> matching) => matching.Take(1);

    protected override void OnCounted(QuestItem quest) =>
        progressByClass[quest.ClassKey] = Math.Max(progressByClass.GetValueOrDefault(quest.ClassKey), quest.CurrentSubTaskFinishCount);

    protected override void OnFinished(QuestItem quest)
    {
        if (finishedQuests.TryAdd(quest.ItemKey, quest)) CPlayerPrefs.SetObject(PrefKeys.mapSideQuestsFinished, finishedQuests);
    }

    /// <summary>Begins the chains that aren't listed yet: all at the first start, and later those that a new version of the game adds.</summary>
    private void BeginNewChains()
    {
        var oldCount = showItems.Count;
        var listedKeys = showItems.Select(static quest => quest.ClassKey).ToHashSet();
        foreach (var chain in chains.Where(chain => !chain.Exists(quest => listedKeys.Contains(quest.ClassKey))))
            if (chain.Find(IsUnfinished) is { } first) BeginQuest(showItems.Count, first);
        if (showItems.Count > oldCount) SaveShowList();
    }

    /// <summary>Returns the next unfinished quest of the same chain with a higher id.</summary>
    private QuestItem? FindNext(QuestItem quest)
    {
        if (!int.TryParse(quest.itemID, out var id)) return null;
        var chain = chains.Find(quests => quests[0].ClassKey == quest.ClassKey);
        return chain?.Find(other => IsUnfinished(other) && int.TryParse(other.itemID, out var otherId) && otherId > id);
    }

    private bool IsUnfinished(QuestItem quest) => !finishedQuests.ContainsKey(quest.ItemKey);

    /// <summary>Lists a quest, which continues with the progress of its chain. This may finish the quest at once.</summary>
    private void BeginQuest(int index, QuestItem quest)
    {
        quest.ItemState = EventQuestItemState.Claimed;
        InsertQuest(index, quest);
        quest.SetProgress(progressByClass.GetValueOrDefault(quest.ClassKey));
        if (quest.EventQuestItemFinished()) OnFinished(quest);
    }
}
