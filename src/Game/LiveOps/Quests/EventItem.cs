using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>An event quest: a quest with a time limit.</summary>
public sealed class EventItem : EventQuestItem
{
    /// <summary>The text of the button that leads to where the quest can be done.</summary>
    public string ButtonText = "";

    [JsonProperty("CD")]
    public int TimeLimitMinutes;

    /// <summary>When the quest began, in the player's local time.</summary>
    [JsonProperty("CreatTime")]
    public string StartText = "";

    /// <summary>The time until the quest expires; zero from then on.</summary>
    [JsonIgnore]
    public TimeSpan TimeLeft
    {
        get
        {
            // The clock was ahead when the quest began. The time limit starts again from now.
            if (Age < TimeSpan.Zero) StartText = UPlayerPrefs.ToInvariantString(Stage.Clock.Now);
            var timeLeft = TimeSpan.FromMinutes(TimeLimitMinutes) - Age;
            return timeLeft > TimeSpan.Zero ? timeLeft : TimeSpan.Zero;
        }
    }

    private TimeSpan Age => XUtils.GetTimeSince(CUtils.ConvertTime(StartText, DateTime.UnixEpoch));

    /// <summary>Returns a copy of this configured quest whose time limit starts now.</summary>
    public EventItem CreateStartedCopy()
    {
        var copy = (EventItem)MemberwiseClone();
        copy.StartText = UPlayerPrefs.ToInvariantString(Stage.Clock.Now);
        return copy;
    }

    public void GiveReward() => GiveReward(PropStatisticsData.RewardLocation.activity_event);
}
