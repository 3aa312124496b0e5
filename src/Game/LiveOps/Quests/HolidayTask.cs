using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>A holiday and its tasks. The service sends them as JSON, and the game stores them in the same format.</summary>
public sealed class HolidayTask
{
    public int Id;
    public string Name = "";

    /// <summary>The number of seconds from the service's response until the end of the holiday.</summary>
    public int countDown;

    /// <summary>When the holiday begins and ends. <see cref="HolidayQuestController.ApplyResponse"/> calculates these times.</summary>
    public DateTimeOffset BeginDateTime, EndDateTime;

    public List<HolidayTaskItem> taskItem = [];
}

/// <summary>A holiday task: what the player has to do, how often, and for which rewards.</summary>
public sealed class HolidayTaskItem
{
    public int Id;
    public string Icon = "";
    public string Description = "";

    /// <summary>The type of action that the task counts.</summary>
    public Const.EventQuestType Condition;

    /// <summary>The progress that completes the task. If the task counts money, this is in dollars, while <see cref="TaskCount"/> is in cents.</summary>
    public float Parameter;

    // The ids and amounts of up to two rewards.
    public string Reward1 = "", Reward2 = "";
    [JsonProperty("RewardQuanitity1")]
    public int RewardCount1;
    [JsonProperty("RewardQuanitity2")]
    public int RewardCount2;

    /// <summary><see cref="HolidayQuestNotice"/> shows tasks with a lower number first, but finished tasks before all others.</summary>
    public int Schedule;

    /// <summary>The id of the task whose reward must be claimed before this task appears, or -1 if there is none.</summary>
    public int PreviousID = -1;

    /// <summary>The group to which the task belongs. The ids of claimed tasks are stored by group.</summary>
    public int Team;

    /// <summary>The player's progress in the task. It isn't part of the JSON, because it is stored separately.</summary>
    [JsonIgnore]
    public int TaskCount { get; set; }

    [JsonIgnore]
    public bool IsMoney => Condition == Const.EventQuestType.PAY_MONEY;

    /// <summary>The player's progress in the same unit as <see cref="Parameter"/>: dollars if the task counts money.</summary>
    [JsonIgnore]
    public float DoneAmount => IsMoney ? TaskCount / 100f : TaskCount;

    /// <summary>The progress that completes the task, in the same unit as <see cref="TaskCount"/>: cents if the task counts money.</summary>
    [JsonIgnore]
    public int TargetCount => (int)MathF.Ceiling(IsMoney ? MathF.Round(Parameter * 100) : Parameter);

    [JsonIgnore]
    public bool IsDone => TaskCount >= TargetCount;

    /// <summary>Whether the task counts purchases in the shop.</summary>
    [JsonIgnore]
    public bool IsPurchaseTask => Condition is Const.EventQuestType.PAY_MONEY or Const.EventQuestType.BUY_COINS;

    [JsonIgnore]
    public Picture Picture => $"{Const.ActivitysBundleFolder}/{Icon}";

    /// <summary>The amounts of the task's one or two rewards, by reward id. If both rewards have the same id, only the second one counts.</summary>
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

    /// <summary>Creates a gift from amounts by reward id. The amount of a half-price reward is its duration in minutes.</summary>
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
