using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Where the game tells of what happens: a method for each report. What each is called and carries stands in
/// <see cref="ReportDefinitions"/>. No report ever fails the game.
/// </summary>
public sealed partial class ReportDataManager : Component
{
    private const float WishTime = 1800;

    private static readonly PerStage<Dictionary<string, int[]>?> eventFilter = new();

    /// <summary>For which services each event is, by their numbers. None until the start has read it.</summary>
    public static Dictionary<string, int[]>? EventFilter { get => eventFilter.Value; private set => eventFilter.Value = value; }

    /// <summary>A table of the reports' own; without it they go on.</summary>
    internal static T? Load<T>(string name) where T : class
    {
        try
        {
            var text = AppFacade.Instance.GetResourceManager.LoadLocalAsset<string>($"{Const.ConfigBundleFolder}/{name}", name);
            return JsonConvert.DeserializeObject<T>(text ?? "") ?? throw new JsonException("There is nothing in it");
        }
        catch (JsonException error)
        {
            KeelLog.Log.Warning($"Reports do without {name}: {error.Message}");
            return null;
        }
    }

    protected override void OnStart()
    {
        EventFilter = Load<Dictionary<string, int[]>>("EventFilter");
        if (CUtils.GetDays() == 1) After(WishTime, static () => Send("fb_mobile_add_to_wishlist"));
    }

    /// <param name="report">Its name in the list.</param>
    private static void Send(string report, params object?[] given)
    {
        try
        {
            // Faults are reported from the first moment on.
            if (!(Data.Exists() && ReportDefinitions.Events.TryGetValue($"{report}/{ReportValues.LevelKind}", out var line))
                && !ReportDefinitions.Events.TryGetValue(report, out line))
            {
                return;
            }
            if (line.IsReportedOnce && !CUtils.CanReportCurrentPoint(report, true)) return;
            var about = Array.ConvertAll(line.GetValues(given), static value => KeyValuePair.Create(value.Key, ReportValues.Format(value.Value)));
            foreach (var part in line.Names)
            {
                var name = given.Length > 0 ? string.Format(null, part, given) : part;
                if (line.IsAppEvent) GameAnalytics.LogAppEvent(name, about);
                else GameAnalytics.LogEventWithPlatform(name, about, line.Services ?? GameAnalytics.getEventConfig(name));
            }
        }
        catch (Exception error) { Log.Error($"The report {report} failed: {error.Message}", error); }
    }
}
