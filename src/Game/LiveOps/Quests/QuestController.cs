namespace Quillet.Game;

/// <summary>
/// Quests with rising targets, which follow each other in chains. The player sees one quest of each chain. When its reward is claimed, the next one
/// replaces it and continues with the same progress.
/// </summary>
public sealed class QuestController() : ListedQuestController(PrefKeys.mapSideQuestCurrentShow)
{
    private const string ConfigName = "Quests";

    /// <summary>The player's highest progress in each chain. The keys are the <see cref="QuestItem.ClassKey"/>s of the quests.</summary>
    private readonly Dictionary<string, int> progressByChain = [];

    /// <summary>The chains of quests in the game's configuration.</summary>
    private List<List<QuestItem>> chains = [];

    /// <summary>The finished quests by their <see cref="QuestItem.ItemKey"/>.</summary>
    private Dictionary<string, QuestItem> finishedQuests = [];

    public override void Init()
    {
        chains = AppFacade.Instance.GetResourceManager
            .LoadLocalAsset<List<List<QuestItem>>>($"{Const.ConfigBundleFolder}/{ConfigName}", ConfigName) ?? [];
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
        if (FindNext(quest) is { } next) BeginQuest(next, index);
        SaveShowList();
        return true;
    }

    protected override IEnumerable<QuestItem> GetAllQuests() => chains.SelectMany(static chain => chain);

    /// <summary>If several quests on the list count the same action, only the first one makes progress.</summary>
    protected override IEnumerable<QuestItem> SelectCounted(IEnumerable<QuestItem> matching) => matching.Take(1);

    protected override void OnCounted(QuestItem quest) =>
        progressByChain[quest.ClassKey] = Math.Max(progressByChain.GetValueOrDefault(quest.ClassKey), quest.CurrentSubTaskFinishCount);

    protected override void OnFinished(QuestItem quest)
    {
        if (finishedQuests.TryAdd(quest.ItemKey, quest))
            CPlayerPrefs.SetObject(PrefKeys.mapSideQuestsFinished, finishedQuests);
    }

    /// <summary>Starts the first quest of each new chain. A new version of the game can add chains.</summary>
    private void BeginNewChains()
    {
        var oldCount = showItems.Count;
        var listedKeys = showItems.Select(static quest => quest.ClassKey).ToHashSet();
        var newChains = chains.Where(chain => !chain.Exists(quest => listedKeys.Contains(quest.ClassKey)));
        foreach (var chain in newChains)
            if (chain.Find(IsUnfinished) is { } firstQuest) BeginQuest(firstQuest, showItems.Count);
        if (showItems.Count > oldCount) SaveShowList();
    }

    /// <summary>Returns the next quest of the same chain that isn't finished yet.</summary>
    private QuestItem? FindNext(QuestItem quest)
    {
        var chain = chains.Find(quests => quests[0].ClassKey == quest.ClassKey);
        return chain?.Find(other => IsUnfinished(other) && GetNumber(other) > GetNumber(quest));
    }

    /// <summary>Returns the quest's number in its chain, or null if its id isn't a number.</summary>
    private static int? GetNumber(QuestItem quest) => int.TryParse(quest.itemID, out var number) ? number : null;

    private bool IsUnfinished(QuestItem quest) => !finishedQuests.ContainsKey(quest.ItemKey);

    /// <summary>Adds a quest to the list. It continues with the progress of the previous quest, which may finish it at once.</summary>
    private void BeginQuest(QuestItem quest, int index)
    {
        AddQuest(index, quest);
        quest.SetProgress(progressByChain.GetValueOrDefault(quest.ClassKey));
        if (quest.EventQuestItemFinished()) OnFinished(quest);
    }
}
