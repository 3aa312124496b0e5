namespace Quillet.Game;

/// <summary>The table of the milestones that <see cref="UserTrackManager"/> watches for.</summary>
public sealed class UserTrackConfig : BaseSheet<UserTrackConfig_Data>;

/// <summary>One event, and what a player has to do for it.</summary>
public sealed class UserTrackConfig_Data : SheetRow
{
    public int Id;
    public int EventType;
    public string EventName = "";
    /// <summary>Hours since the install within which it counts; none for ever.</summary>
    public string LimitTime = "";
    /// <summary>The level, the number of uses or coins, or the worth of ads.</summary>
    public int TargetValue;
    /// <summary>What is used up.</summary>
    public string Property = "";
    /// <summary>"1&amp;0&amp;1": whether Firebase, AppsFlyer and Facebook get it.</summary>
    public string AndPlatform = "";
    public string IosPlatform = "";
    /// <summary>Only who began with this version or a later one counts.</summary>
    public int AndUserTag;
    public int IosUserTag;

    /// <summary>For which services it is.</summary>
    public int Mask
    {
        get
        {
            var on = XUtils.TryParseListInt(AndPlatform, '&');
            return (On(0) ? GameAnalytics.P_Firebase : 0) | (On(1) ? GameAnalytics.P_Appsflyer : 0) | (On(2) ? GameAnalytics.P_Facebook : 0);

            bool On(int place) => place < on.Count && on[place] > 0;
        }
    }

    public int Hours => LimitTime == "" ? int.MaxValue : XUtils.TryParseInt(LimitTime) is > 0 and var hours ? hours : int.MaxValue;
}
