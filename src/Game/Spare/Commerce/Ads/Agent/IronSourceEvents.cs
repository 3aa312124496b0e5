using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Game;

/// <summary>The reward for a video, and the placement where the video was shown.</summary>
public sealed record IronSourcePlacement(string placementName, string rewardName, int rewardAmount, string platform, string PlacementId)
{
    public string getPlacementName() => placementName;
    public string getRewardName() => rewardName;
    public int getRewardAmount() => rewardAmount;
    public string getPlatform() => platform;
}

/// <summary>The reason why an ad couldn't be shown.</summary>
/// <param name="code">-1 if the message contains no reason.</param>
public sealed record IronSourceError(int code, string description, string platform, string PlacementId)
{
    public int getErrorCode() => code;
    public int getCode() => code;
    public string getDescription() => description;
    public string getPlatform() => platform;
}

/// <summary>
/// Receives the messages of a phone's ad library, and raises them as events. Invalid messages are only logged. A handler that is added twice is
/// called only once.
/// </summary>
public sealed partial class IronSourceEvents : Component
{
    private static readonly PerStage<Action<IronSourcePlacement>?> rewarded = new();
    private static readonly PerStage<Action?> closed = new();
    private static readonly PerStage<Action<IronSourceError>?> showFailed = new();

    public static event Action<IronSourcePlacement> onRewardedVideoAdRewardedEvent
    {
        add => rewarded.Value = rewarded.Value - value + value;
        remove => rewarded.Value -= value;
    }
    public static event Action onRewardedVideoAdClosedEvent
    {
        add => closed.Value = closed.Value - value + value;
        remove => closed.Value -= value;
    }
    public static event Action<IronSourceError> onRewardedVideoAdShowFailedEvent
    {
        add => showFailed.Value = showFailed.Value - value + value;
        remove => showFailed.Value -= value;
    }

    public void onWordRewardedVideoAdRewarded(string text)
    {
        if (rewarded.Value is { } handler && ReadPlacement(text) is { } placement) handler(placement);
    }

    public void onRewardedVideoAdClosed(string text) => closed.Value?.Invoke();

    public void onRewardedVideoAdShowFailed(string text)
    {
        if (showFailed.Value is { } handler && ReadError(text) is { } error) handler(error);
    }

    /// <summary>Called when the player has switched notifications on or off in the phone's settings.</summary>
    public void PushToggleStateChange(string text)
    {
        KeelLog.Log.Info("PushToggleStateChange " + text);
        if (text == "false") EventDispatcher.TriggerEvent(GlobalEvents.NotiToggleChanged, false);
    }

    protected override void OnCreate() => Node.Name = nameof(IronSourceEvents);

    private static IronSourcePlacement? ReadPlacement(string text) => Read(text, static json => new IronSourcePlacement(
        GetText(json, "placement_name"), GetText(json, "placement_reward_name"), GetNumber(json, "placement_reward_amount"),
        GetText(json, "placement_reward_platform"), GetText(json, "placement_reward_placementId")));

    private static IronSourceError? ReadError(string text) => IsObject(text)
        ? Read(text, static json => new IronSourceError(
            GetNumber(json, "error_code"), GetText(json, "error_description"), GetText(json, "platform"), GetText(json, "placementId")))
        : new(-1, "", "", "");

    private static bool IsObject(string text)
    {
        try { return JToken.Parse(text) is JObject; }
        catch (JsonException) { return false; }
    }

    private static T? Read<T>(string text, Func<JObject, T> read) where T : class
    {
        try { return read(JObject.Parse(text)); }
        catch (Exception error) when (error is JsonException or FormatException)
        {
            KeelLog.Log.Warning($"A message about an ad can't be read: {error.Message}");
            return null;
        }
    }

    private static string GetText(JObject json, string name) => $"{GetValue(json, name)}";
    private static int GetNumber(JObject json, string name) => int.Parse($"{GetValue(json, name)}", System.Globalization.CultureInfo.InvariantCulture);
    private static JToken GetValue(JObject json, string name) => json[name] ?? throw new FormatException($"The value {name} is missing");
}
