namespace Quillet.Game;

/// <summary>The way out for analytics events. Nothing listens at its end yet.</summary>
public static class GameAnalytics
{
    public static void LogEvent(string eventName) { }
    public static void LogEventWithParameters(string eventName, Dictionary<string, string> parameters) { }
    public static void fabricLogEvent(string eventName) { }
    public static void fabricLogEvent(string eventName, IReadOnlyDictionary<string, string> parameters) { }
}
