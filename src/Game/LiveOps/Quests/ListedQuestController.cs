using static Quillet.Game.Const;
using static Quillet.Game.EventQuestItem;

namespace Quillet.Game;

/// <summary>Base class of the controllers whose quests are on a list until the player claims their reward. Only listed quests make progress.</summary>
public abstract class ListedQuestController(string listKey) : CommonController
{
    /// <summary>The quests on the list. Only derived classes can change them.</summary>
    protected readonly List<QuestItem> showItems = [];

    /// <summary>The quests on the list.</summary>
    public IReadOnlyList<QuestItem> ShowItems => showItems;

    public bool HasAnyItemFinished => showItems.Exists(static quest => quest.EventQuestItemFinished());
    public bool hasAnyItemNeverShow => showItems.Exists(static quest => quest.showState == ShowingState.NotShowed);

    public override void Init()
    {
        foreach (var quest in ReadList(listKey))
        {
            // If the stored reward is damaged, the reward of the configured quest replaces it.
            if (quest.GetRewarDictionary().Count == 0)
                quest.RewardText = GetAllQuests().FirstOrDefault(configured => configured.ItemKey == quest.ItemKey)?.RewardText ?? "";
            InsertQuest(showItems.Count, quest);
        }
    }

    public override void PassedLevel() => CountEvent(EventQuestType.LEVEL, 1);

    /// <summary>Counts a combo. Combos that are longer than the last <see cref="ComboTypeName"/> count as that one.</summary>
    public override void MadeCombo(int combo) => CountEvent(EventQuestType.COMBO, 1, (ComboTypeName)Math.Min(combo, (int)ComboTypeName.Outstanding));

    public override void FoundBonusWord() => CountEvent(EventQuestType.BOUNS, 1);
    public override void EarnedCoins(int count) => CountEvent(EventQuestType.COIN, count);
    public override void EarnedPoints(int points) => CountEvent(EventQuestType.SCORE, points);
    public override void InvitedFriends(int count) => CountEvent(EventQuestType.INVITEDFRIENDS, 1);

    /// <summary>Marks all listed quests as seen by the player.</summary>
    public void AllItemShowed()
    {
        if (!hasAnyItemNeverShow) return;
        foreach (var quest in showItems) quest.ShowUI();
        SaveShowList();
    }

    /// <summary>Removes a claimed quest from the list and adds the next one. Returns false if the quest isn't on the list.</summary>
    public abstract bool UserClaimed(QuestItem quest);

    /// <summary>Returns all quests of the game's configuration, also those that aren't listed.</summary>
    protected abstract IEnumerable<QuestItem> GetAllQuests();

    /// <summary>Returns the quests that make progress. The parameter contains all listed quests that count the same event.</summary>
    protected abstract IEnumerable<QuestItem> SelectCounted(IEnumerable<QuestItem> matching);

    /// <summary>Called when a quest has reached its target.</summary>
    protected abstract void OnFinished(QuestItem quest);

    /// <summary>Called when a quest has made progress.</summary>
    protected virtual void OnCounted(QuestItem quest) { }

    protected void InsertQuest(int index, QuestItem quest)
    {
        quest.Owner = this;
        showItems.Insert(index, quest);
    }

    protected void SaveShowList() => CPlayerPrefs.SetObject(listKey, showItems);

    protected static List<QuestItem> ReadList(string key) => CPlayerPrefs.GetObject<List<QuestItem>>(key, []);

    /// <summary>Adds progress to the listed quests that count this type of event.</summary>
    /// <param name="combo">Only used for combos.</param>
    private void CountEvent(EventQuestType type, int amount, ComboTypeName combo = default)
    {
        var counted = SelectCounted(showItems.Where(CountsEvent)).ToList();
        foreach (var quest in counted)
        {
            quest.addSubTaskCount(amount);
            OnCounted(quest);
            if (quest.EventQuestItemFinished()) OnFinished(quest);
        }
        if (counted.Count > 0) SaveShowList();

        bool CountsEvent(QuestItem quest)
        {
            if (quest.itemType != type || quest.ItemState != EventQuestItemState.Claimed) return false;
            return type != EventQuestType.COMBO || quest.ComboName == combo;
        }
    }
}
