using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>The map activities: timed goals with rewards in steps. Stored and sent under these names.</summary>
public sealed class ActivityData
{
    public OrderedDictionary<string, ActivityItemData> activitys = [];
}

/// <summary>One activity, and how far the player has come in it.</summary>
public sealed class ActivityItemData
{
    /// <summary>The name of a kind, see <see cref="ActivityEnum"/>.</summary>
    public string activityType = "";
    // From when to when; without an offset, on the player's wall
    public string startTime = "", endTime = "";
    // Who may join: versions, players by their tag, and from which level on
    public int SrartVersionCode, EndVersionCode;
    public string Tags = "";
    public int StartLevel = 99999;
    public string posterImageURL = "";
    public string activeRuleTittle = "RULE";
    public string activeRule = "";
    /// <summary>It introduces itself when it is new.</summary>
    public bool AutoShowDialog = true;
    public List<ActivityItemGearData> gearItems = [];
    public ActivitysProgress SelfProgress = new();

    [JsonIgnore]
    public DateTimeOffset? Start => field ??= XUtils.ParseDateTimeOffset(startTime);
    [JsonIgnore]
    public DateTimeOffset? End => field ??= XUtils.ParseDateTimeOffset(endTime);

    /// <summary>Whether there is anything to reach, and each step has a key of its own.</summary>
    [JsonIgnore]
    public bool HasValidSteps => this is { gearItems: [_, ..] gears, SelfProgress: not null }
        && gears.DistinctBy(static gear => gear.gearType).Count() == gears.Count;

    /// <summary>Steps that were reached and not paid yet, the lowest first.</summary>
    [JsonIgnore]
    public IEnumerable<ActivityItemGearData> UnclaimedSteps =>
        gearItems.Where(gear => SelfProgress.GearDictionary.GetValueOrDefault(gear.gearType) is { Finish: true, rewarded: false })
            .OrderBy(static gear => gear.gear);

    /// <summary>With an entry for each step as it is now: the service may change them in the middle.</summary>
    public ActivitysProgress GetActivitysProgress()
    {
        foreach (var gear in gearItems)
        {
            if (!SelfProgress.GearDictionary.TryGetValue(gear.gearType, out var step))
                SelfProgress.GearDictionary[gear.gearType] = step = new() { progress = IsOfKind(ActivityEnum.Combo) ? 0 : SelfProgress.Progress };
            step.Finish |= step.progress >= gear.gear;
        }
        return SelfProgress;
    }

    public bool IsOfKind(ActivityEnum kind) => activityType == kind.ToString();

    /// <summary>A combo counts for the lowest step of its length that isn't paid yet, everything else for all steps.</summary>
    public void IncreaseProgress(ActivityEnum kind, int amount)
    {
        var progress = GetActivitysProgress();
        if (kind == ActivityEnum.Combo)
        {
            if (FindComboStep(Math.Min(amount, (int)ComboTypeName.Outstanding)) is { } tier && !progress[tier].rewarded) progress[tier].IncreaseProgress(tier, 1);
            return;
        }
        progress.Progress += amount;
        foreach (var gear in gearItems) progress[gear].IncreaseProgress(gear, amount);
    }

    /// <summary>The step that counts combos of that length now: the lowest that isn't paid, or else the last.</summary>
    public ActivityItemGearData? FindComboStep(int size)
    {
        var tiers = gearItems.Where(gear => gear.gearType % 10 == size).OrderBy(static gear => gear.gearType).ToList();
        return tiers.Find(gear => !SelfProgress[gear].rewarded) ?? tiers.LastOrDefault();
    }
}

/// <summary>A step: how much it asks for, and up to two rewards by their numbers, -1 for none.</summary>
public sealed class ActivityItemGearData
{
    /// <summary>Its key. The last digit of a combo's is the <see cref="ComboTypeName"/>.</summary>
    public int gearType;
    public int gear = 20;
    public int gearReward1 = -1, gearReward1Num;
    public int gearReward2 = -1, gearReward2Num;

    [JsonIgnore]
    public ActivityGiftData Gift => new([gearReward1Num, gearReward2Num], [gearReward1, gearReward2]);
    [JsonIgnore]
    public ComboTypeName ComboName => (ComboTypeName)(gearType % 10);
}

public sealed class ActivitysProgress
{
    public int Progress;
    /// <summary>What the panel showed last of it.</summary>
    public int LastDisplayProgress;
    public Dictionary<int, ActivityItemNativeData> GearDictionary = [];
    /// <summary>The map shows it now.</summary>
    public bool showIcon;
    /// <summary>The player has been told of it.</summary>
    public bool introduced;

    [JsonIgnore]
    public ActivityItemNativeData this[ActivityItemGearData gear] => GearDictionary[gear.gearType];
}

/// <summary>How far the player has come in a step.</summary>
public sealed class ActivityItemNativeData
{
    public bool Finish;
    public int progress;
    public bool rewarded;
    /// <summary>What the panel showed last.</summary>
    public int LastDisplayProgress;

    public void IncreaseProgress(ActivityItemGearData gear, int amount)
    {
        if (progress <= gear.gear) progress += amount;
        Finish |= progress >= gear.gear;
    }
}
