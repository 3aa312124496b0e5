using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Game;

/// <summary>What a video has earned, and where it was shown.</summary>
public sealed record IronSourcePlacement(string placementName, string rewardName, int rewardAmount, string platform, string PlacementId)
{
    public string getPlacementName() => placementName;
    public string getRewardName() => rewardName;
    public int getRewardAmount() => rewardAmount;
    public string getPlatform() => platform;
}

/// <summary>Why an ad couldn't be shown; -1 when that wasn't said.</summary>
public sealed record IronSourceError(int code, string description, string platform, string PlacementId)
{
    public int getErrorCode() => code;
    public int getCode() => code;
    public string getDescription() => description;
    public string getPlatform() => platform;
}

/// <summary>
/// Gets the messages of a phone's ad library and tells who listens. A message that can't be read tells nobody. Whoever is added twice
/// hears once.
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
        if (rewarded.Value is { } tell && ReadPlacement(text) is { } placement) tell(placement);
    }

    public void onRewardedVideoAdClosed(string text) => closed.Value?.Invoke();

    public void onRewardedVideoAdShowFailed(string text)
    {
        if (showFailed.Value is { } tell && ReadError(text) is { } error) tell(error);
    }

    /// <summary>The player has switched reminders on or off in the phone's settings.</summary>
    public void PushToggleStateChange(string text)
    {
        KeelLog.Log.Info("PushToggleStateChange " + text);
        if (text == "false") EventDispatcher.TriggerEvent(GlobalEvents.NotiToggleChanged, false);
    }

    protected override void OnCreate() => Node.Name = nameof(IronSourceEvents);

    private static IronSourcePlacement? ReadPlacement(string text) => Read(text, static json => new IronSourcePlacement(
        Text(json, "placement_name"), Text(json, "placement_reward_name"), Number(json, "placement_reward_amount"),
        Text(json, "placement_reward_platform"), Text(json, "placement_reward_placementId")));

    private static IronSourceError? ReadError(string text) => IsObject(text)
        ? Read(text, static json => new IronSourceError(
            Number(json, "error_code"), Text(json, "error_description"), Text(json, "platform"), Text(json, "placementId")))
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

    private static string Text(JObject json, string name) => $"{Value(json, name)}";
    private static int Number(JObject json, string name) => int.Parse($"{Value(json, name)}", System.Globalization.CultureInfo.InvariantCulture);
    private static JToken Value(JObject json, string name) => json[name] ?? throw new FormatException($"It has no {name}");
}
