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
    // Its time, on the player's clock
    public string startTime = "", endTime = "";
    // Who may join: versions, players by their tag, and from which level on
    public int SrartVersionCode, EndVersionCode;
    public string Tags = "";
    public int StartLevel = 99999;
    public string posterImageURL = "";
    public string activeRuleTittle = "RULE";
    public string activeRule = "";
    /// <summary>The map may present it by itself.</summary>
    public bool AutoShowDialog = true;
    public List<ActivityItemGearData> gearItems = [];
    public ActivitysProgress SelfProgress = new();

    /// <summary>With an entry for each step.</summary>
    public ActivitysProgress GetActivitysProgress()
    {
        foreach (var gear in gearItems) SelfProgress.GearDictionary.TryAdd(gear.gearType, new());
        return SelfProgress;
    }

    public bool IsOf(ActivityEnum kind) => activityType == $"{kind}";

    /// <summary>A combo counts for the lowest step of its length that isn't paid yet, everything else for all steps.</summary>
    public void IncreaseProgress(ActivityEnum kind, int amount)
    {
        var progress = GetActivitysProgress();
        if (!progress.progressIncress || !IsOf(kind)) return;
        if (kind == ActivityEnum.Combo)
        {
            var size = Math.Min(amount, (int)ComboTypeName.Outstanding);
            var gear = gearItems.Where(gear => gear.gearType % 10 == size).OrderBy(static gear => gear.gearType).FirstOrDefault(gear => !progress[gear].rewarded);
            if (gear is not null) progress[gear].IncreaseProgress(gear, 1);
            return;
        }
        progress.Progress += amount;
        foreach (var gear in gearItems) progress[gear].IncreaseProgress(gear, amount);
    }
}

/// <summary>A step: how much it asks for, and up to two rewards by their numbers, -1 for none.</summary>
public sealed class ActivityItemGearData
{
    /// <summary>Its key. The last digit of a combo's is the <see cref="ComboTypeName"/>.</summary>
    public int gearType;
    public int gear = 20;
    public int gearReward1, gearReward1Num;
    public int gearReward2, gearReward2Num;

    [JsonIgnore]
    public ActivityGiftData Gift => new([gearReward1Num, gearReward2Num], [gearReward1, gearReward2]);
}

public sealed class ActivitysProgress
{
    public int Progress;
    public Dictionary<int, ActivityItemNativeData> GearDictionary = [];
    /// <summary>The map shows it now, and it counts now.</summary>
    public bool showIcon, progressIncress;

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
