namespace Quillet.Game;

/// <summary>The table of the milestones that <see cref="UserTrackManager"/> reports.</summary>
public sealed class UserTrackConfig : BaseSheet<UserTrackConfig_Data>;

/// <summary>An event, and the milestone at which it is reported.</summary>
public sealed class UserTrackConfig_Data : SheetRow
{
    public int Id;
    public int EventType;
    public string EventName = "";

    /// <summary>The player must reach the milestone within so many hours after the installation. Empty for no limit.</summary>
    public string LimitTime = "";

    /// <summary>The level, the number of hints or coins used, or the income from ads.</summary>
    public int TargetValue;

    /// <summary>For hints and coins: the number of the <see cref="PropId"/>.</summary>
    public string Property = "";

    /// <summary>Whether Firebase, AppsFlyer and Facebook get the event, such as "1&amp;0&amp;1".</summary>
    public string AndPlatform = "";

    public string IosPlatform = "";

    /// <summary>Only players who started with this version of the game or a later one are reported.</summary>
    public int AndUserTag;

    public int IosUserTag;

    /// <summary>The mask of the services that get the event.</summary>
    public int ServiceMask
    {
        get
        {
            int[] services = [GameAnalytics.P_Firebase, GameAnalytics.P_Appsflyer, GameAnalytics.P_Facebook];
            var flags = XUtils.TryParseListInt(AndPlatform, '&');
            return services.Zip(flags).Where(static service => service.Second > 0).Sum(static service => service.First);
        }
    }

    /// <summary><see cref="LimitTime"/> as a number.</summary>
    public int MaxHours => LimitTime != "" && XUtils.TryParseInt(LimitTime) is > 0 and var hours ? hours : int.MaxValue;
}
