using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Game;

/// <summary>The reward for a video, and the placement where the video was shown.</summary>
public sealed record IronSourcePlacement(string PlacementName, string RewardName, int RewardAmount, string Platform, string PlacementId);

/// <summary>The reason why an ad couldn't be shown.</summary>
/// <param name="Code">-1 if the message contains no reason.</param>
public sealed record IronSourceError(int Code, string Description, string Platform, string PlacementId);

/// <summary>
/// Receives the messages of a phone's ad library, and raises them as events. Each method is named like its message. Invalid messages are only logged.
/// A handler that is added twice is called only once.
/// </summary>
public sealed partial class IronSourceEvents : Component
{
    private static readonly PerStage<Action<IronSourcePlacement>?> RewardedHandlers = new();
    private static readonly PerStage<Action?> ClosedHandlers = new();
    private static readonly PerStage<Action<IronSourceError>?> ShowFailedHandlers = new();

    public static event Action<IronSourcePlacement> onRewardedVideoAdRewardedEvent
    {
        add => RewardedHandlers.Value = RewardedHandlers.Value - value + value;
        remove => RewardedHandlers.Value -= value;
    }

    public static event Action onRewardedVideoAdClosedEvent
    {
        add => ClosedHandlers.Value = ClosedHandlers.Value - value + value;
        remove => ClosedHandlers.Value -= value;
    }

    public static event Action<IronSourceError> onRewardedVideoAdShowFailedEvent
    {
        add => ShowFailedHandlers.Value = ShowFailedHandlers.Value - value + value;
        remove => ShowFailedHandlers.Value -= value;
    }

    public void onWordRewardedVideoAdRewarded(string text)
    {
        if (RewardedHandlers.Value is { } handlers && ParsePlacement(text) is { } placement) handlers(placement);
    }

    public void onRewardedVideoAdClosed(string text) => ClosedHandlers.Value?.Invoke();

    public void onRewardedVideoAdShowFailed(string text)
    {
        if (ShowFailedHandlers.Value is { } handlers && ParseError(text) is { } error) handlers(error);
    }

    /// <summary>Called when the player has switched notifications on or off in the phone's settings.</summary>
    public void PushToggleStateChange(string text)
    {
        KeelLog.Log.Info("PushToggleStateChange " + text);
        if (text == "false") EventDispatcher.TriggerEvent(GlobalEvents.NotiToggleChanged, false);
    }

    protected override void OnCreate() => Node.Name = nameof(IronSourceEvents);

    private static IronSourcePlacement? ParsePlacement(string text) => Parse(text, static json => new IronSourcePlacement(
        GetText(json, "placement_name"), GetText(json, "placement_reward_name"), GetNumber(json, "placement_reward_amount"),
        GetText(json, "placement_reward_platform"), GetText(json, "placement_reward_placementId")));

    private static IronSourceError? ParseError(string text)
    {
        if (!IsJsonObject(text)) return new(-1, "", "", "");
        return Parse(text, static json => new IronSourceError(
            GetNumber(json, "error_code"), GetText(json, "error_description"), GetText(json, "platform"), GetText(json, "placementId")));
    }

    private static bool IsJsonObject(string text)
    {
        try { return JToken.Parse(text) is JObject; }
        catch (JsonException) { return false; }
    }

    /// <summary>Parses a message. If it is invalid, logs a warning and returns null.</summary>
    private static T? Parse<T>(string text, Func<JObject, T> read) where T : class
    {
        try { return read(JObject.Parse(text)); }
        catch (Exception error) when (error is JsonException or FormatException)
        {
            KeelLog.Log.Warning($"A message about an ad can't be read: {error.Message}");
            return null;
        }
    }

    private static string GetText(JObject json, string name) => $"{GetValue(json, name)}";
    private static int GetNumber(JObject json, string name) => int.Parse($"{GetValue(json, name)}", CultureInfo.InvariantCulture);
    private static JToken GetValue(JObject json, string name) => json[name] ?? throw new FormatException($"The value {name} is missing");
}
