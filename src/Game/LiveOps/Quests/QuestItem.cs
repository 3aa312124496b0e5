using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>A quest on the quests panel: a daily quest, or a quest of a chain.</summary>
public sealed class QuestItem : EventQuestItem
{
    public DifficultyDegree DifficultDegree;

    /// <summary>The source of the reward in reports.</summary>
    [JsonProperty("type")]
    public PropStatisticsData.RewardLocation RewardSource = PropStatisticsData.RewardLocation.quest;

    /// <summary>The controller that manages the list with this quest.</summary>
    [JsonIgnore]
    public ListedQuestController? Owner { get; set; }

    /// <summary>Identifies what the quest counts. Quests with the same key share their progress.</summary>
    [JsonIgnore]
    public string ClassKey => itemType == Const.EventQuestType.COMBO ? $"{itemType}{ComboName}" : $"{itemType}";

    /// <summary>Identifies the quest among the quests of all chains.</summary>
    [JsonIgnore]
    public string ItemKey => ClassKey + itemID;

    /// <summary>Gives the player the reward of a finished quest. First removes the quest from its list, so that the reward can't be claimed twice.</summary>
    public bool ClickGetReward()
    {
        if (!EventQuestItemFinished() || Owner?.UserClaimed(this) != true) return false;
        GiveReward(RewardSource);
        return true;
    }
}
