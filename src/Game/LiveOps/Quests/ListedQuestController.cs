using static Quillet.Game.Const;
using static Quillet.Game.EventQuestItem;

namespace Quillet.Game;

/// <summary>Quests that stand on a list until their reward is taken. They count while they stand there.</summary>
public abstract class ListedQuestController(string showKey) : CommonController
{
    protected readonly List<QuestItem> showItems = [];

    public IReadOnlyList<QuestItem> ShowItems => showItems;
    public bool HasAnyItemFinished => showItems.Exists(static quest => quest.EventQuestItemFinished());
    public bool hasAnyItemNeverShow => showItems.Exists(static quest => quest.showState == ShowingState.NotShowed);

    public override void Init()
    {
        foreach (var quest in ReadList(showKey))
        {
            if (quest.GetRewarDictionary().Count == 0) quest.reward = GetAllQuests().FirstOrDefault(same => same.ItemKey == quest.ItemKey)?.reward ?? "";
            InsertQuest(showItems.Count, quest);
        }
    }

    public override void PassedLevel() => Count(EventQuestType.LEVEL, 1);
    /// <summary>Longer combos are praised with the highest word, and count as that.</summary>
    public override void FinishAcombo(int typeName) => Count(EventQuestType.COMBO, 1, (ComboTypeName)Math.Min(typeName, (int)ComboTypeName.Outstanding));
    public override void GetBonus() => Count(EventQuestType.BOUNS, 1);
    public override void GetCoin(int coinCount) => Count(EventQuestType.COIN, coinCount);
    public override void GetScore(int scoreCount) => Count(EventQuestType.SCORE, scoreCount);
    public override void InviteFriend(int count) => Count(EventQuestType.INVITEDFRIENDS, 1);

    /// <summary>The player has seen all that is listed.</summary>
    public void AllItemShowed()
    {
        if (!hasAnyItemNeverShow) return;
        foreach (var quest in showItems) quest.ShowUI();
        SaveShowList();
    }

    /// <summary>Takes a quest off the list and lets the next one up. False if it isn't there.</summary>
    public abstract bool UserClaimed(QuestItem qt);

    /// <summary>All that there are, as the game ships with them.</summary>
    protected abstract IEnumerable<QuestItem> GetAllQuests();
    /// <summary>Of the quests that would count, those that do.</summary>
    protected abstract IEnumerable<QuestItem> SelectCounted(IEnumerable<QuestItem> matching);
    /// <summary>It has just reached its aim.</summary>
    protected abstract void OnFinished(QuestItem quest);
    protected virtual void OnCounted(QuestItem quest) { }

    protected void InsertQuest(int place, QuestItem quest)
    {
        quest.Owner = this;
        showItems.Insert(place, quest);
    }

    protected void SaveShowList() => CPlayerPrefs.SetObject(showKey, showItems);

    protected static List<QuestItem> ReadList(string key) => CPlayerPrefs.GetObject<List<QuestItem>>(key, []);

    private void Count(EventQuestType type, int steps, ComboTypeName combo = default)
    {
        var counting = SelectCounted(showItems.Where(quest =>
            quest.itemType == type && quest.ItemState == EventQuestItemState.Claimed && (type != EventQuestType.COMBO || quest.ComboName == combo))).ToList();
        foreach (var quest in counting)
        {
            quest.addSubTaskCount(steps);
            OnCounted(quest);
            if (quest.EventQuestItemFinished()) OnFinished(quest);
        }
        if (counting.Count > 0) SaveShowList();
    }
}
