using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>The player's progress in an activity.</summary>
public sealed class ActivitysProgress
{
    public int Progress;

    /// <summary>The progress that the activity's panel showed last. The next time the panel opens, its animation starts there.</summary>
    public int LastDisplayProgress;

    /// <summary>The player's progress in each step, by the step's key (<see cref="ActivityItemGearData.gearType"/>).</summary>
    public Dictionary<int, ActivityItemNativeData> GearDictionary = [];

    /// <summary>Whether the map shows the activity. It does so while the activity is running.</summary>
    public bool showIcon;

    /// <summary>Whether the player has already seen the activity's introduction or its panel.</summary>
    [JsonProperty("introduced")]
    public bool IsIntroduced;

    [JsonIgnore]
    public ActivityItemNativeData this[ActivityItemGearData step] => GearDictionary[step.gearType];
}

/// <summary>The player's progress in one step of an activity.</summary>
public sealed class ActivityItemNativeData
{
    /// <summary>Whether the player has completed the step.</summary>
    [JsonProperty("Finish")]
    public bool IsFinished;

    [JsonProperty("progress")]
    public int Progress;

    /// <summary>Whether the player has received the step's reward.</summary>
    [JsonProperty("rewarded")]
    public bool IsClaimed;

    /// <summary>The progress that the activity's panel showed last. The next time the panel opens, its animation starts there.</summary>
    public int LastDisplayProgress;

    public void IncreaseProgress(ActivityItemGearData step, int amount)
    {
        if (Progress <= step.TargetCount) Progress += amount;
        IsFinished |= Progress >= step.TargetCount;
    }
}
