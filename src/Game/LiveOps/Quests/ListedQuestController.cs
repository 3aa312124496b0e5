using static Quillet.Game.Const;
using static Quillet.Game.EventQuestItem;

namespace Quillet.Game;

/// <summary>
/// Base class of the controllers that show their quests on a list. A quest only makes progress while it is on the list, and stays there until the player
/// claims the reward.
/// </summary>
public abstract class ListedQuestController(string listKey) : CommonController
{
    /// <summary>The list, which derived classes can change.</summary>
    protected readonly List<QuestItem> showItems = [];

    /// <summary>The quests on the list.</summary>
    public IReadOnlyList<QuestItem> ShowItems => showItems;

    public bool HasAnyItemFinished => showItems.Exists(static quest => quest.EventQuestItemFinished());
    public bool hasAnyItemNeverShow => showItems.Exists(static quest => quest.showState == ShowingState.NotShowed);

    public override void Init()
    {
        foreach (var quest in ReadList(listKey))
        {
            var isRewardDamaged = quest.GetRewarDictionary().Count == 0;
            if (isRewardDamaged) quest.RewardText = FindConfiguredReward(quest);
            Insert(showItems.Count, quest);
        }
    }

    // ---- what the player has done ----

    public override void PassedLevel() => AddProgress(EventQuestType.LEVEL, 1);

    /// <summary>Counts a combo. Very long combos count like the longest one that has a name (<see cref="ComboTypeName"/>).</summary>
    public override void MadeCombo(int combo)
    {
        var namedCombo = (ComboTypeName)Math.Min(combo, (int)ComboTypeName.Outstanding);
        AddProgress(EventQuestType.COMBO, 1, namedCombo);
    }

    public override void FoundBonusWord() => AddProgress(EventQuestType.BOUNS, 1);
    public override void EarnedCoins(int count) => AddProgress(EventQuestType.COIN, count);
    public override void EarnedPoints(int points) => AddProgress(EventQuestType.SCORE, points);
    public override void InvitedFriends(int count) => AddProgress(EventQuestType.INVITEDFRIENDS, 1);

    // ---- the list ----

    /// <summary>Marks all quests on the list as seen by the player.</summary>
    public void AllItemShowed()
    {
        if (!hasAnyItemNeverShow) return;
        foreach (var quest in showItems) quest.ShowUI();
        SaveShowList();
    }

    /// <summary>Called when the player claims a quest's reward. Replaces the quest with the next one. Returns false if the quest isn't on the list.</summary>
    public abstract bool UserClaimed(QuestItem quest);

    /// <summary>Returns all quests of the game's configuration, even if they aren't on the list.</summary>
    protected abstract IEnumerable<QuestItem> GetAllQuests();

    /// <summary>Chooses which quests make progress when the player does something.</summary>
    /// <param name="matching">All quests on the list that count this action.</param>
    protected abstract IEnumerable<QuestItem> SelectCounted(IEnumerable<QuestItem> matching);

    /// <summary>Called when a quest has reached its target.</summary>
    protected abstract void OnFinished(QuestItem quest);

    /// <summary>Called when a quest has made progress.</summary>
    protected virtual void OnCounted(QuestItem quest) { }

    /// <summary>Puts a new quest on the list.</summary>
    protected void AddQuest(int index, QuestItem quest)
    {
        quest.ItemState = EventQuestItemState.Claimed;
        Insert(index, quest);
    }

    protected void SaveShowList() => CPlayerPrefs.SetObject(listKey, showItems);

    protected static List<QuestItem> ReadList(string key) => CPlayerPrefs.GetObject<List<QuestItem>>(key, []);

    private void Insert(int index, QuestItem quest)
    {
        quest.Owner = this;
        showItems.Insert(index, quest);
    }

    private string FindConfiguredReward(QuestItem quest) =>
        GetAllQuests().FirstOrDefault(configured => configured.ItemKey == quest.ItemKey)?.RewardText ?? "";

    /// <summary>Adds progress to the quests on the list that count this type of action.</summary>
    /// <param name="combo">The length of the combo. Only used for combos.</param>
    private void AddProgress(EventQuestType type, int amount, ComboTypeName combo = default)
    {
        var counted = SelectCounted(showItems.Where(IsCounted)).ToList();
        foreach (var quest in counted)
        {
            quest.addSubTaskCount(amount);
            OnCounted(quest);
            if (quest.EventQuestItemFinished()) OnFinished(quest);
        }
        if (counted.Count > 0) SaveShowList();

        bool IsCounted(QuestItem quest)
        {
            var isUnfinished = quest.ItemState == EventQuestItemState.Claimed;
            var isRightCombo = type != EventQuestType.COMBO || quest.ComboName == combo;
            return isUnfinished && quest.itemType == type && isRightCombo;
        }
    }
}
