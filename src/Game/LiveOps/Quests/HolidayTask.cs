using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>A holiday and its tasks. The service sends it, and the game stores it, as JSON.</summary>
public sealed class HolidayTask
{
    public int Id;
    public string Name = "";

    /// <summary>The seconds between the service's response and the end of the holiday.</summary>
    public int countDown;

    /// <summary>When the holiday begins and ends, see <see cref="HolidayQuestController.ApplyResponse"/>.</summary>
    public DateTimeOffset BeginDateTime, EndDateTime;

    public List<HolidayTaskItem> taskItem = [];
}

/// <summary>A task of a holiday: what it counts, how much the player has to reach, and the rewards.</summary>
public sealed class HolidayTaskItem
{
    public int Id;
    public string Icon = "";
    public string Description = "";

    /// <summary>What the player has to do.</summary>
    public Const.EventQuestType Condition;

    /// <summary>The amount that completes the task. For money, this is in dollars, while <see cref="TaskCount"/> is in cents.</summary>
    public float Parameter;

    // The ids and counts of up to two rewards.
    public string Reward1 = "", Reward2 = "";
    [JsonProperty("RewardQuanitity1")]
    public int RewardCount1;
    [JsonProperty("RewardQuanitity2")]
    public int RewardCount2;

    /// <summary>Decides about the order in which <see cref="HolidayQuestNotice"/> shows the tasks.</summary>
    public int Schedule;

    /// <summary>The group of the task. Claimed tasks are stored by group.</summary>
    public int PreviousID = -1;

    /// <summary>The group of tasks under which claims are stored.</summary>
    public int Team;

    /// <summary>The player's progress, which is stored separately.</summary>
    [JsonIgnore]
    public int TaskCount { get; set; }

    [JsonIgnore]
    public bool IsMoney => Condition == Const.EventQuestType.PAY_MONEY;

    /// <summary>The player's progress in the unit of <see cref="Parameter"/>.</summary>
    [JsonIgnore]
    public float DoneAmount => IsMoney ? TaskCount / 100f : TaskCount;

    /// <summary>The amount that completes the task, in the unit of <see cref="TaskCount"/>.</summary>
    [JsonIgnore]
    public int TargetCount => (int)MathF.Ceiling(IsMoney ? MathF.Round(Parameter * 100) : Parameter);

    [JsonIgnore]
    public bool IsDone => TaskCount >= TargetCount;

    /// <summary>Whether the task counts purchases in the shop.</summary>
    [JsonIgnore]
    public bool IsPurchaseTask => Condition is Const.EventQuestType.PAY_MONEY or Const.EventQuestType.BUY_COINS;

    [JsonIgnore]
    public Picture Picture => $"{Const.ActivitysBundleFolder}/{Icon}";

    /// <summary>The counts of the rewards by their ids. If both have the same id, the second one replaces the first.</summary>
    [JsonIgnore]
    public Dictionary<int, int> Rewards
    {
        get
        {
            var rewards = new Dictionary<int, int>();
            AddReward(Reward1, RewardCount1);
            AddReward(Reward2, RewardCount2);
            return rewards;

            void AddReward(string idText, int count)
            {
                if (count > 0 && int.TryParse(idText, out var id)) rewards[id] = count;
            }
        }
    }

    /// <summary>Creates a gift from the counts of rewards by their ids. The count of a half-price reward is its duration in minutes.</summary>
    public static UserConfigDailyGiftItem CreateGift(Dictionary<int, int> rewards)
    {
        return new()
        {
            Coins = GetCount(PrizeKind.Coins),
            WheelTimes = rewards.GetValueOrDefault(Prize.WheelSpinId),
            Hint1Count = GetCount(PrizeKind.NormalHints),
            Hint2Count = GetCount(PrizeKind.SpecificHints),
            Hint3Count = GetCount(PrizeKind.MultiHints),
            Hint1SaleDuration = GetCount(PrizeKind.NormalHalfPrice),
            Hint2SaleDuration = GetCount(PrizeKind.SpecificHalfPrice),
            Hint3SaleDuration = GetCount(PrizeKind.MultiHalfPrice),
        };

        int GetCount(PrizeKind kind) => rewards.GetValueOrDefault(Prize.GetId(kind));
    }
}
