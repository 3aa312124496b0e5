namespace Quillet.Game;

/// <summary>The table of milestones, such as won levels or used hints. <see cref="UserTrackManager"/> reports when a player reaches them.</summary>
public sealed class UserTrackConfig : BaseSheet<UserTrackConfig_Data>;

/// <summary>A milestone, and the event that is reported when the player reaches it.</summary>
public sealed class UserTrackConfig_Data : SheetRow
{
    public int Id;
    public int EventType;
    public string EventName = "";

    /// <summary>The number of hours after the installation in which the player must reach the milestone. Empty if there is no limit.</summary>
    public string LimitTime = "";

    /// <summary>The value that the player must reach: a level, a number of used hints or coins, or an income from ads.</summary>
    public int TargetValue;

    /// <summary>For milestones about used hints or coins: which of them are counted, as the number of a <see cref="PropId"/>.</summary>
    public string Property = "";

    /// <summary>Three flags that say whether Firebase, AppsFlyer and Facebook get the event: "1&amp;0&amp;1".</summary>
    public string AndPlatform = "";

    public string IosPlatform = "";

    /// <summary>The milestone only applies to players who first started the game with this version or a later one.</summary>
    public int AndUserTag;

    public int IosUserTag;

    /// <summary>The bit mask of the analytics services that get the event.</summary>
    public int ServiceMask
    {
        get
        {
            int[] services = [GameAnalytics.P_Firebase, GameAnalytics.P_Appsflyer, GameAnalytics.P_Facebook];
            var flags = XUtils.TryParseListInt(AndPlatform, '&');
            return services.Zip(flags).Where(static service => service.Second > 0).Sum(static service => service.First);
        }
    }

    /// <summary>The value of <see cref="LimitTime"/> as a number. Very large if there is no limit.</summary>
    public int MaxHours => LimitTime != "" && XUtils.TryParseInt(LimitTime) is > 0 and var hours ? hours : int.MaxValue;
}
