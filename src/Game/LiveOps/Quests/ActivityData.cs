using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The map activities by their ids. An activity is a goal with a time limit, and has several steps that each bring a reward. The types in this file
/// are stored in the save, and sent by the service, as JSON.
/// </summary>
public sealed class ActivityData
{
    [JsonProperty("activitys")]
    public OrderedDictionary<string, ActivityItemData> Activities = [];
}

/// <summary>One activity and the player's progress in it.</summary>
public sealed class ActivityItemData
{
    /// <summary>The name of an <see cref="ActivityEnum"/>.</summary>
    public string activityType = "";

    // The dates on which the activity starts and ends. Dates without an offset are in the player's local time.
    [JsonProperty("startTime")]
    public string StartText = "";
    [JsonProperty("endTime")]
    public string EndText = "";

    // Only players with a version of the game in this range, with one of these tags, and with at least this level can join.
    public int SrartVersionCode, EndVersionCode;
    public string Tags = "";
    public int StartLevel = 99999;
    [JsonProperty("posterImageURL")]
    public string PosterImageUrl = "";
    public string activeRuleTittle = "RULE";
    public string activeRule = "";

    /// <summary>Whether an <see cref="ActivityDialog"/> opens by itself to introduce the activity.</summary>
    public bool AutoShowDialog = true;

    public List<ActivityItemGearData> gearItems = [];
    public ActivitysProgress SelfProgress = new();

    [JsonIgnore]
    public DateTimeOffset? Start => field ??= XUtils.ParseDateTimeOffset(StartText);
    [JsonIgnore]
    public DateTimeOffset? End => field ??= XUtils.ParseDateTimeOffset(EndText);

    /// <summary>Whether the activity has steps, and no two of them have the same key.</summary>
    [JsonIgnore]
    public bool HasValidSteps => this is { gearItems: [_, ..] steps, SelfProgress: not null }
        && steps.DistinctBy(static step => step.gearType).Count() == steps.Count;

    /// <summary>The steps that the player has reached without getting their reward yet, the lowest first.</summary>
    [JsonIgnore]
    public IEnumerable<ActivityItemGearData> UnclaimedSteps =>
        gearItems.Where(step => SelfProgress.GearDictionary.GetValueOrDefault(step.gearType) is { IsFinished: true, IsClaimed: false })
            .OrderBy(static step => step.TargetCount);

    /// <summary>Returns the player's progress, after adding the steps that are new. The service may change the steps while the activity runs.</summary>
    public ActivitysProgress GetActivitysProgress()
    {
        foreach (var step in gearItems)
        {
            if (!SelfProgress.GearDictionary.TryGetValue(step.gearType, out var stepProgress))
            {
                // Combos are counted for each step separately, everything else for the whole activity.
                stepProgress = new() { Progress = IsOfKind(ActivityEnum.Combo) ? 0 : SelfProgress.Progress };
                SelfProgress.GearDictionary[step.gearType] = stepProgress;
            }
            stepProgress.IsFinished |= stepProgress.Progress >= step.TargetCount;
        }
        return SelfProgress;
    }

    public bool IsOfKind(ActivityEnum kind) => activityType == kind.ToString();

    /// <summary>Counts a combo for one step, see <see cref="FindComboStep"/>, and everything else for all steps.</summary>
    /// <param name="amount">For a combo, its <see cref="ComboTypeName"/>. Combos that are longer than the last of these names count as that one.</param>
    public void IncreaseProgress(ActivityEnum kind, int amount)
    {
        var progress = GetActivitysProgress();
        if (kind == ActivityEnum.Combo)
        {
            var comboStep = FindComboStep(Math.Min(amount, (int)ComboTypeName.Outstanding));
            if (comboStep is not null && !progress[comboStep].IsClaimed) progress[comboStep].IncreaseProgress(comboStep, 1);
            return;
        }
        progress.Progress += amount;
        foreach (var step in gearItems) progress[step].IncreaseProgress(step, amount);
    }

    /// <summary>Returns the step that currently counts combos of this length: the first one whose reward wasn't given yet, or else the last one.</summary>
    /// <param name="size">A <see cref="ComboTypeName"/>.</param>
    public ActivityItemGearData? FindComboStep(int size)
    {
        var steps = gearItems.Where(step => (int)step.ComboName == size).OrderBy(static step => step.gearType).ToList();
        return steps.Find(step => !SelfProgress[step].IsClaimed) ?? steps.LastOrDefault();
    }
}

/// <summary>A step of an activity: the count to reach, and up to two rewards with their ids (-1 for none) and counts.</summary>
public sealed class ActivityItemGearData
{
    /// <summary>The step's key within the activity. For combos, its last digit is the <see cref="ComboTypeName"/>.</summary>
    public int gearType;

    /// <summary>The progress that completes the step.</summary>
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

/// <summary>The player's progress in one activity.</summary>
public sealed class ActivitysProgress
{
    public int Progress;

    /// <summary>The progress that the activity's panel showed last. The panel's next animation starts with this number.</summary>
    public int LastDisplayProgress;

    /// <summary>The steps' progress by <see cref="ActivityItemGearData.gearType"/>.</summary>
    public Dictionary<int, ActivityItemNativeData> GearDictionary = [];

    /// <summary>Whether the map shows the activity, because it is running.</summary>
    public bool showIcon;

    /// <summary>Whether the player has seen the activity's introduction or its panel.</summary>
    [JsonProperty("introduced")]
    public bool IsIntroduced;

    [JsonIgnore]
    public ActivityItemNativeData this[ActivityItemGearData step] => GearDictionary[step.gearType];
}

/// <summary>The player's progress in one step.</summary>
public sealed class ActivityItemNativeData
{
    /// <summary>Whether the player has reached the step.</summary>
    [JsonProperty("Finish")]
    public bool IsFinished;

    [JsonProperty("progress")]
    public int Progress;

    /// <summary>Whether the step's reward was given.</summary>
    [JsonProperty("rewarded")]
    public bool IsClaimed;

    /// <summary>The progress that the activity's panel showed last. The panel's next animation starts with this number.</summary>
    public int LastDisplayProgress;

    public void IncreaseProgress(ActivityItemGearData step, int amount)
    {
        if (Progress <= step.TargetCount) Progress += amount;
        IsFinished |= Progress >= step.TargetCount;
    }
}
