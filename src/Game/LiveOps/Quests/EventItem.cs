using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>An event quest. It has to be done within a time.</summary>
public sealed class EventItem : EventQuestItem
{
    /// <summary>What stands on the button that leads to it.</summary>
    public string ButtonText = "";
    /// <summary>How long it lasts, in minutes.</summary>
    public int CD;
    /// <summary>When it came, on the player's clock.</summary>
    public string CreatTime = "";

    /// <summary>What is left of its time; none once that is over.</summary>
    [JsonIgnore]
    public TimeSpan TimeLeft
    {
        get
        {
            // It came while the clock went ahead.
            if (Age < TimeSpan.Zero) CreatTime = UPlayerPrefs.ToInvariantString(Stage.Clock.Now);
            var left = TimeSpan.FromMinutes(CD) - Age;
            return left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    private TimeSpan Age => XUtils.GetTimeSince(CUtils.ConvertTime(CreatTime, DateTime.UnixEpoch));

    /// <summary>A quest of the table begins now.</summary>
    public EventItem CreateStartedCopy()
    {
        var begun = (EventItem)MemberwiseClone();
        begun.CreatTime = UPlayerPrefs.ToInvariantString(Stage.Clock.Now);
        return begun;
    }

    public void GiveReward() => GiveReward(PropStatisticsData.RewardLocation.activity_event);
}
