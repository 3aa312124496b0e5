using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>A step of an activity: the progress that the player must reach, and up to two rewards. A reward id of -1 stands for no reward.</summary>
public sealed class ActivityItemGearData
{
    /// <summary>Identifies the step within its activity. For combos, the last digit is the <see cref="ComboTypeName"/>.</summary>
    public int gearType;

    /// <summary>The progress that the player must reach to complete the step.</summary>
    [JsonProperty("gear")]
    public int TargetCount = 20;

    [JsonProperty("gearReward1")]
    public int RewardId1 = -1;
    [JsonProperty("gearReward1Num")]
    public int RewardCount1;
    [JsonProperty("gearReward2")]
    public int RewardId2 = -1;
    [JsonProperty("gearReward2Num")]
    public int RewardCount2;

    [JsonIgnore]
    public ActivityGiftData Gift => new([RewardCount1, RewardCount2], [RewardId1, RewardId2]);
    [JsonIgnore]
    public ComboTypeName ComboName => (ComboTypeName)(gearType % 10);
}
