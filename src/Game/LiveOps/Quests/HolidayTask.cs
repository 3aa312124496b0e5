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

    /// <summary>The progress that completes the task. Money is in dollars.</summary>
    public float Parameter;

    // The ids and amounts of up to two rewards.
    public string Reward1 = "", Reward2 = "";
    [JsonProperty("RewardQuanitity1")]
    public int RewardCount1;
    [JsonProperty("RewardQuanitity2")]
    public int RewardCount2;

    /// <summary>The task's position in the order in which a <see cref="HolidayQuestNotice"/> shows the tasks. Finished tasks come before all others.</summary>
    public int Schedule;

    /// <summary>The id of the task whose reward must be claimed before this task appears, or -1 if there is none.</summary>
    public int PreviousID = -1;

    /// <summary>The group to which the task belongs. The ids of claimed tasks are stored by group.</summary>
    public int Team;

    /// <summary>The player's progress in the task. Money is in cents. <see cref="HolidayTaskRecords"/> stores the progress.</summary>
    [JsonIgnore]
    public int TaskCount { get; set; }

    /// <summary>The progress that completes the task. Money is in cents.</summary>
    [JsonIgnore]
    public int TargetCount => (int)MathF.Ceiling(IsMoney ? MathF.Round(Parameter * 100) : Parameter);

    /// <summary>The progress in the unit of <see cref="Parameter"/>. Money is in dollars.</summary>
    [JsonIgnore]
    public float DisplayedProgress => IsMoney ? TaskCount / 100f : TaskCount;

    [JsonIgnore]
    public bool IsDone => TaskCount >= TargetCount;

    /// <summary>Whether the task counts purchases in the shop.</summary>
    [JsonIgnore]
    public bool IsPurchaseTask => Condition is Const.EventQuestType.PAY_MONEY or Const.EventQuestType.BUY_COINS;

    private bool IsMoney => Condition == Const.EventQuestType.PAY_MONEY;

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
}
