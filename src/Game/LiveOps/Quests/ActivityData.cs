using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The activities on the map by their ids. An activity has a time limit and several steps, and each step brings a reward. The classes in this file are stored
/// and sent as JSON.
/// </summary>
public sealed class ActivityData
{
    [JsonProperty("activitys")]
    public OrderedDictionary<string, ActivityItemData> Activities = [];
}

/// <summary>An activity on the map, and the player's progress in it.</summary>
public sealed class ActivityItemData
{
    /// <summary>The name of an <see cref="ActivityEnum"/>.</summary>
    public string activityType = "";

    // The dates on which the activity starts and ends. Dates without an offset are in the player's local time.
    [JsonProperty("startTime")]
    public string StartText = "";
    [JsonProperty("endTime")]
    public string EndText = "";

    // The conditions for taking part: the range of game versions, the player's segment (one of these tags), and the level that the player must reach.
    public int SrartVersionCode, EndVersionCode;
    public string Tags = "";
    public int StartLevel = 99999;
    [JsonProperty("posterImageURL")]
    public string PosterImageUrl = "";
    public string activeRuleTittle = "RULE";
    public string activeRule = "";

    /// <summary>Whether a dialog (<see cref="ActivityDialog"/>) opens by itself to introduce the activity.</summary>
    public bool AutoShowDialog = true;

    public List<ActivityItemGearData> gearItems = [];
    public ActivitysProgress SelfProgress = new();

    [JsonIgnore]
    public DateTimeOffset? Start => field ??= XUtils.ParseDateTimeOffset(StartText);
    [JsonIgnore]
    public DateTimeOffset? End => field ??= XUtils.ParseDateTimeOffset(EndText);

    /// <summary>Whether the activity has steps with rewards, and each step has its own key.</summary>
    [JsonIgnore]
    public bool HasValidSteps
    {
        get
        {
            // If the JSON contains null for the steps or the progress, these fields are null in spite of their types.
            if (gearItems is null or [] || SelfProgress is null) return false;
            var keyCount = gearItems.DistinctBy(static step => step.gearType).Count();
            return keyCount == gearItems.Count;
        }
    }

    /// <summary>The steps that the player has completed but whose reward isn't claimed yet. The lowest step comes first.</summary>
    [JsonIgnore]
    public IEnumerable<ActivityItemGearData> UnclaimedSteps => gearItems.Where(HasUnclaimedReward).OrderBy(static step => step.TargetCount);

    /// <summary>Returns the player's progress in all steps. If the service has added steps since the last call, adds them to the progress.</summary>
    public ActivitysProgress GetActivitysProgress()
    {
        foreach (var step in gearItems)
        {
            if (!SelfProgress.GearDictionary.TryGetValue(step.gearType, out var stepProgress))
            {
                // Combos are counted for each step separately. All other activities have one count for all steps.
                stepProgress = new() { Progress = IsOfKind(ActivityEnum.Combo) ? 0 : SelfProgress.Progress };
                SelfProgress.GearDictionary[step.gearType] = stepProgress;
            }
            stepProgress.IsFinished |= stepProgress.Progress >= step.TargetCount;
        }
        return SelfProgress;
    }

    public bool IsOfKind(ActivityEnum kind) => activityType == kind.ToString();

    /// <summary>Adds progress to all steps of the activity. A combo only counts for one step, see <see cref="FindComboStep"/>.</summary>
    /// <param name="amount">
    /// The progress to add. For a combo, its length as a <see cref="ComboTypeName"/>. Combos that are too long for a name count like the longest named one.
    /// </param>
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

    /// <summary>Returns the step that counts combos of this length: the first one with an unclaimed reward, or else the last one.</summary>
    /// <param name="size">The length of the combo as a <see cref="ComboTypeName"/>.</param>
    public ActivityItemGearData? FindComboStep(int size)
    {
        var steps = gearItems.Where(step => (int)step.ComboName == size).OrderBy(static step => step.gearType).ToList();
        return steps.Find(step => !SelfProgress[step].IsClaimed) ?? steps.LastOrDefault();
    }

    private bool HasUnclaimedReward(ActivityItemGearData step) =>
        SelfProgress.GearDictionary.GetValueOrDefault(step.gearType) is { IsFinished: true, IsClaimed: false };
}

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
