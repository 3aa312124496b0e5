using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>A holiday, and what there is to do in its week. Sent under these names.</summary>
public sealed class HolidayTask
{
    public int Id;
    public string Name = "";
    /// <summary>Seconds that were left when the service answered.</summary>
    public int countDown;
    /// <summary>When the service told of it, and when it ends.</summary>
    public DateTimeOffset BeginDateTime, EndDateTime;
    public List<HolidayTaskItem> taskItem = [];
}

public sealed class HolidayTaskItem
{
    private const int Wheel = 4;

    public int Id;
    public string Icon = "";
    public string Description = "";
    /// <summary>What it counts.</summary>
    public Const.EventQuestType Condition;
    /// <summary>How much of it. Money is in units here, and counted in cents.</summary>
    public float Parameter;
    // Up to two rewards, by their numbers
    public string Reward1 = "", Reward2 = "";
    public int RewardQuanitity1, RewardQuanitity2;
    /// <summary>The order in which they are told of.</summary>
    public int Schedule;
    /// <summary>The one that has to be claimed before this shows; -1 for none.</summary>
    public int PreviousID = -1;
    /// <summary>Claims are kept by it.</summary>
    public int Team;

    [JsonIgnore]
    public int TaskCount { get; set; }
    [JsonIgnore]
    public bool IsMoney => Condition == Const.EventQuestType.PAY_MONEY;
    /// <summary>How much is done, in the units of the aim.</summary>
    [JsonIgnore]
    public float DoneAmount => IsMoney ? TaskCount / 100f : TaskCount;
    /// <summary>What it has to count up to.</summary>
    [JsonIgnore]
    public int TargetCount => (int)MathF.Ceiling(IsMoney ? MathF.Round(Parameter * 100) : Parameter);
    [JsonIgnore]
    public bool IsDone => TaskCount >= TargetCount;
    /// <summary>Whether the shop brings it forward.</summary>
    [JsonIgnore]
    public bool IsPurchaseTask => Condition is Const.EventQuestType.PAY_MONEY or Const.EventQuestType.BUY_COINS;
    [JsonIgnore]
    public Picture Picture => $"{Const.ActivitysBundleFolder}/{Icon}";

    /// <summary>By number. The second of two with the same number replaces the first.</summary>
    [JsonIgnore]
    public Dictionary<int, int> Rewards
    {
        get
        {
            var rewards = new Dictionary<int, int>();
            foreach (var (text, count) in ((string, int)[])[(Reward1, RewardQuanitity1), (Reward2, RewardQuanitity2)])
                if (count > 0 && int.TryParse(text, out var id)) rewards[id] = count;
            return rewards;
        }
    }

    /// <summary>What rewards bring, by number. Here the count of one at half price is its minutes.</summary>
    public static UserConfigDailyGiftItem CreateGift(Dictionary<int, int> rewards) => new()
    {
        Coins = rewards.GetValueOrDefault(0), WheelTimes = rewards.GetValueOrDefault(Wheel),
        Hint1Count = rewards.GetValueOrDefault(6), Hint2Count = rewards.GetValueOrDefault(1), Hint3Count = rewards.GetValueOrDefault(3),
        Hint1SaleDuration = rewards.GetValueOrDefault(7), Hint2SaleDuration = rewards.GetValueOrDefault(2), Hint3SaleDuration = rewards.GetValueOrDefault(5),
    };
}
