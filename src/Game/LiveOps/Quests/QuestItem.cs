using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>A quest on one of the lists of the quests panel.</summary>
public sealed class QuestItem : EventQuestItem
{
    public DifficultyDegree DifficultDegree;
    /// <summary>What its reward counts as.</summary>
    public PropStatisticsData.RewardLocation type = PropStatisticsData.RewardLocation.quest;

    /// <summary>The list that it stands on. It takes the quest off, and answers whether it was there to be taken.</summary>
    [JsonIgnore]
    public ListedQuestController? Owner { get; set; }

    /// <summary>What it is counted by: all quests of one class share their progress.</summary>
    [JsonIgnore]
    public string ClassKey => itemType == Const.EventQuestType.COMBO ? $"{itemType}{ComboName}" : $"{itemType}";
    [JsonIgnore]
    public string ItemKey => ClassKey + itemID;

    /// <summary>Takes the reward of a finished quest, once: in the same moment the next one takes its place.</summary>
    public bool ClickGetReward()
    {
        if (!EventQuestItemFinished() || Owner?.UserClaimed(this) != true) return false;
        GiveReward(type);
        return true;
    }
}
