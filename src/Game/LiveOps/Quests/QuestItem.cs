using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>A quest on one of the lists of the quests panel: a daily quest, or one of a chain.</summary>
public sealed class QuestItem : EventQuestItem
{
    public DifficultyDegree DifficultDegree;

    /// <summary>The source under which the reward is reported.</summary>
    [JsonProperty("type")]
    public PropStatisticsData.RewardLocation RewardSource = PropStatisticsData.RewardLocation.quest;

    /// <summary>The controller whose list the quest is on.</summary>
    [JsonIgnore]
    public ListedQuestController? Owner { get; set; }

    /// <summary>The same for all quests that count the same events. The quests of a chain use it to share their progress.</summary>
    [JsonIgnore]
    public string ClassKey => itemType == Const.EventQuestType.COMBO ? $"{itemType}{ComboName}" : $"{itemType}";

    /// <summary>Identifies the quest among all quests of all chains.</summary>
    [JsonIgnore]
    public string ItemKey => ClassKey + itemID;

    /// <summary>Gives the reward of a finished quest. The quest is removed from its list first, so that the reward can't be claimed twice.</summary>
    public bool ClickGetReward()
    {
        if (!EventQuestItemFinished() || Owner?.UserClaimed(this) != true) return false;
        GiveReward(RewardSource);
        return true;
    }
}
