namespace Quillet.Game;

using Parameters = IEnumerable<KeyValuePair<string, string>>;

/// <summary>
/// Logs analytics events. Each event has a bit mask of the analytics services that it is meant for. By default,
/// <see cref="ReportDataManager.EventFilter"/> decides that by the event's name. No service is contacted: all events are only written to the
/// <see cref="ReportFile"/>.
/// </summary>
public static class GameAnalytics
{
    // The bits of the analytics services
    public const int P_Fabric = 0x1, P_Firebase = 0x10, P_Flurry = 0x100, P_Facebook = 0x1000, P_Appsflyer = 0x10000, P_All = 0x11111111;

    private static readonly (int Mask, string Name)[] Services =
        [(P_Fabric, "Fabric"), (P_Firebase, "Firebase"), (P_Flurry, "Flurry"), (P_Facebook, "Facebook"), (P_Appsflyer, "AppsFlyer")];

    public static void LogEvent(string eventName, Parameters? parameters = null) => Send(eventName, parameters, getEventConfig(eventName));
    public static void fabricLogEvent(string eventName, Parameters? parameters = null) => Send(eventName, parameters, P_Fabric);
    public static void LogFirebaseEvent(string eventName, Parameters? parameters = null) => Send(eventName, parameters, P_Firebase);
    public static void LogAFEvent(string eventName) => Send(eventName, null, P_Appsflyer);

    public static void LogEventWithPlatform(string eventName, Parameters? parameters, int platform) => Send(eventName, parameters, platform);

    /// <summary>Logs an event that is only meant for Facebook.</summary>
    public static void LogAppEvent(string eventName, Parameters? parameters = null) => ReportFile.Add("app event", eventName, "Facebook", parameters);

    /// <summary>
    /// Returns the bit mask of the services that get an event. An event that isn't in the table "EventFilter" goes to all services.
    /// </summary>
    public static int getEventConfig(string eventName)
    {
        if (ReportDataManager.EventFilter?.GetValueOrDefault(eventName) is not { } codes) return P_All;
        var mask = 0;
        foreach (var code in codes)
        {
            // In the table "EventFilter", each service has one of these numbers.
            mask |= code switch
            {
                1 => P_Facebook,
                2 => P_Fabric,
                3 => P_Flurry,
                4 => P_Firebase,
                5 => P_Appsflyer,
                _ => 0,
            };
        }
        return mask;
    }

    /// <summary>Returns the bit mask for the names of services, such as "Firebase+AppsFlyer".</summary>
    internal static int GetServiceMask(string names) => names.Split('+').Sum(static name => Services.First(service => service.Name == name).Mask);

    private static void Send(string name, Parameters? parameters, int mask)
    {
        if (mask == 0) return;
        if (KeelLog.Log.LogEnable())
        {
            var pairs = parameters?.Select(static pair => $"{pair.Key}={pair.Value}") ?? [];
            KeelLog.Log.Info($"{name} {string.Join(" ", pairs)}");
        }
        var values = parameters?.Where(static pair => pair.Key != "")
            .Select(static pair => KeyValuePair.Create(pair.Key, pair.Value is { Length: > 0 } value ? value : "null"));
        ReportFile.Add("event", name, GetServiceNames(mask), values);
    }

    private static string GetServiceNames(int mask) =>
        mask == P_All ? "all" : string.Join(' ', Services.Where(service => (mask & service.Mask) != 0).Select(static service => service.Name));
}
