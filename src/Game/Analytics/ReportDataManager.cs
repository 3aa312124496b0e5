using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Reports game events for analytics. There is one method per event. <see cref="ReportDefinitions"/> defines which names and values are sent. Errors are
/// only logged and never reach the caller.
/// </summary>
public sealed partial class ReportDataManager : Component
{
    private const float WishlistDelaySeconds = 1800;

    private static readonly PerStage<Dictionary<string, int[]>?> StoredEventFilter = new();

    /// <summary>
    /// Contains the analytics services that get each event. The key is the event's name. Each service is stored as a number, see
    /// <see cref="GameAnalytics.getEventConfig"/>. Null until the table is loaded.
    /// </summary>
    public static Dictionary<string, int[]>? EventFilter { get => StoredEventFilter.Value; private set => StoredEventFilter.Value = value; }

    /// <summary>Loads a configuration table for reports. Returns null if the table is invalid.</summary>
    internal static T? Load<T>(string name) where T : class
    {
        try
        {
            var text = AppFacade.Instance.GetResourceManager.LoadLocalAsset<string>($"{Const.ConfigBundleFolder}/{name}", name);
            return JsonConvert.DeserializeObject<T>(text ?? "") ?? throw new JsonException("The table is empty");
        }
        catch (JsonException error)
        {
            KeelLog.Log.Warning($"The table {name} for reports can't be read, and is ignored: {error.Message}");
            return null;
        }
    }

    protected override void OnStart()
    {
        EventFilter = Load<Dictionary<string, int[]>>("EventFilter");
        if (CUtils.GetDays() == 1) After(WishlistDelaySeconds, static () => Send("fb_mobile_add_to_wishlist"));
    }

    /// <summary>Sends a report. Does nothing if <see cref="ReportDefinitions.Events"/> doesn't define the report.</summary>
    /// <param name="report">The name of the report in the definitions.</param>
    /// <param name="arguments">The values that replace "{0}", "{1}" and so on in the definition.</param>
    private static void Send(string report, params object?[] arguments)
    {
        try
        {
            if (FindDefinition(report) is not { } definition) return;
            if (definition.IsReportedOnce && !CUtils.CanReportCurrentPoint(report, marksAsReported: true)) return;
            var values = definition.GetTexts(arguments);
            foreach (var nameFormat in definition.Names)
            {
                var name = arguments.Length > 0 ? string.Format(null, nameFormat, arguments) : nameFormat;
                if (definition.IsAppEvent) GameAnalytics.LogAppEvent(name, values);
                else GameAnalytics.LogEventWithPlatform(name, values, definition.Services ?? GameAnalytics.getEventConfig(name));
            }
        }
        catch (Exception error) { Log.Error($"The report {report} failed: {error.Message}", error); }
    }

    /// <summary>Returns the definition of a report. Some reports have a special definition for the current kind of level.</summary>
    private static ReportDefinition? FindDefinition(string report)
    {
        // An error can be reported before the player's data is loaded.
        if (Data.Exists() && ReportDefinitions.Events.TryGetValue($"{report}/{ReportValues.LevelKind}", out var definition)) return definition;
        return ReportDefinitions.Events.GetValueOrDefault(report);
    }
}
