using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>An event quest, which is a quest with a time limit.</summary>
public sealed class EventItem : EventQuestItem
{
    /// <summary>The text of the quest's button. The button opens the part of the game where the player can make progress.</summary>
    public string ButtonText = "";

    [JsonProperty("CD")]
    public int TimeLimitMinutes;

    /// <summary>When the quest began, in the player's local time.</summary>
    [JsonProperty("CreatTime")]
    public string StartText = "";

    /// <summary>The time until the quest expires, or zero if it has expired.</summary>
    [JsonIgnore]
    public TimeSpan TimeLeft
    {
        get
        {
            // If the start time of the quest is in the future, the computer's clock was wrong. The time limit then starts again now.
            if (Age < TimeSpan.Zero) StartText = UPlayerPrefs.ToInvariantString(Stage.Clock.Now);
            var timeLeft = TimeSpan.FromMinutes(TimeLimitMinutes) - Age;
            return timeLeft > TimeSpan.Zero ? timeLeft : TimeSpan.Zero;
        }
    }

    private TimeSpan Age => XUtils.GetTimeSince(CUtils.ConvertTime(StartText, DateTime.UnixEpoch));

    /// <summary>Returns a copy of this quest whose time limit starts now.</summary>
    public EventItem CreateStartedCopy()
    {
        var copy = (EventItem)MemberwiseClone();
        copy.StartText = UPlayerPrefs.ToInvariantString(Stage.Clock.Now);
        return copy;
    }

    public void GiveReward() => GiveReward(PropStatisticsData.RewardLocation.activity_event);
}
