using Newtonsoft.Json;

namespace Quillet.Game;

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

    /// <summary>Whether the player meets the conditions for joining the activity.</summary>
    [JsonIgnore]
    public bool IsOpenForPlayer =>
        Tags.Contains(Data.BusinessData.PlayerTag) && Data.LevelData.CurrentAbsUnlockLevel >= StartLevel && IsForThisVersion;

    [JsonIgnore]
    public bool IsRunning => Start <= Stage.Clock.ServerNow && Stage.Clock.ServerNow <= End && IsForThisVersion;

    /// <summary>Whether the activity is over. Activities with an invalid date or for another version of the game count as over.</summary>
    [JsonIgnore]
    public bool IsOver => Start is null || End is not { } end || end < Stage.Clock.ServerNow || !IsForThisVersion;

    private bool IsForThisVersion
    {
        get
        {
            var version = PlatformUtil.GetVersionCode();
            return SrartVersionCode <= version && version <= EndVersionCode;
        }
    }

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
    public IEnumerable<ActivityItemGearData> UnclaimedSteps =>
        gearItems.Where(HasUnclaimedReward).OrderBy(static step => step.TargetCount);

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

    /// <summary>Adds progress to the activity.</summary>
    /// <param name="amount">The progress to add. For a combo, its length as a <see cref="ComboTypeName"/>.</param>
    public void IncreaseProgress(ActivityEnum kind, int amount)
    {
        var progress = GetActivitysProgress();
        if (kind == ActivityEnum.Combo)
        {
            CountCombo(progress, amount);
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

    /// <summary>Counts a combo for one step of the activity. Combos that are too long for a name count like the longest named one.</summary>
    private void CountCombo(ActivitysProgress progress, int size)
    {
        var step = FindComboStep(Math.Min(size, (int)ComboTypeName.Outstanding));
        if (step is not null && !progress[step].IsClaimed) progress[step].IncreaseProgress(step, 1);
    }

    private bool HasUnclaimedReward(ActivityItemGearData step) =>
        SelfProgress.GearDictionary.GetValueOrDefault(step.gearType) is { IsFinished: true, IsClaimed: false };
}
