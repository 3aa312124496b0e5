using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>The kinds of ads. The ad library sends these names.</summary>
public enum AdKind { rewardVideo, interstitial, banner, nativeAd, appBack }

/// <summary>
/// Turns the callbacks of the ad library into events. The library passes a flat JSON object to each callback. The callbacks run on the main thread,
/// and never while a method of the library is running.
/// </summary>
public sealed class AdEvents : MonoSingleton<AdEvents>
{
    private static readonly PerStage<EventHandlers> Handlers = new(static () => new());

    // The event's arguments: the kind of ad, the ad platform, the ad's id and the video's id
    public static event Action<string, string, string, string> OnAdLoadedEvent
    {
        add => AddOnce(ref Handlers.Value.Loaded, value);
        remove => Handlers.Value.Loaded -= value;
    }
    public static event Action<string, string, string, string> OnAdDisplayedEvent
    {
        add => AddOnce(ref Handlers.Value.Displayed, value);
        remove => Handlers.Value.Displayed -= value;
    }
    public static event Action<string, string, string, string> OnAdClosedEvent
    {
        add => AddOnce(ref Handlers.Value.Closed, value);
        remove => Handlers.Value.Closed -= value;
    }
    public static event Action<string, AdError, string, Param> OnAdDisplayFailedEvent
    {
        add => AddOnce(ref Handlers.Value.Failed, value);
        remove => Handlers.Value.Failed -= value;
    }

    /// <summary>Raised when a video was watched to its end, with the ad platform, the id of the ad and the id of the video.</summary>
    public static event Action<string, string, string> OnVideoAdRewardedEvent
    {
        add => AddOnce(ref Handlers.Value.Rewarded, value);
        remove => Handlers.Value.Rewarded -= value;
    }

    public void onAdLoaded(string json) =>
        Notify(json, static param => Handlers.Value.Loaded?.Invoke(param.adType, param.platform, param.id, param.videoId));
    public void onAdDisplayed(string json) =>
        Notify(json, static param => Handlers.Value.Displayed?.Invoke(param.adType, param.platform, param.id, param.videoId));
    public void onAdClosed(string json) =>
        Notify(json, static param => Handlers.Value.Closed?.Invoke(param.adType, param.platform, param.id, param.videoId));
    public void onAdFailedToDisplay(string json) =>
        Notify(json, static param => Handlers.Value.Failed?.Invoke(param.adType, new(0, ""), param.platform, param));
    public void onUserEarnedReward(string json) =>
        Notify(json, static param => Handlers.Value.Rewarded?.Invoke(param.platform, param.id, param.videoId));

    /// <exception cref="JsonException">The text isn't a JSON object whose values are all texts.</exception>
    /// <exception cref="KeyNotFoundException">An error has no description, or a placement has no name or reward.</exception>
    public static Param ParseParam(string? paramJson)
    {
        var param = new Param();
        if (string.IsNullOrEmpty(paramJson)) return param;
        var values = JsonConvert.DeserializeObject<Dictionary<string, string>>(paramJson);
        if (values is null) return param;
        if (values.TryGetValue("callback_result", out var result)) param.callbackResult = ParseBool(result);
        if (values.TryGetValue("available", out var available)) param.available = ParseBool(available);
        param.platform = values.GetValueOrDefault("platform", "");
        param.adType = values.GetValueOrDefault("adType", "");
        param.id = values.GetValueOrDefault("id", "");
        param.videoId = values.GetValueOrDefault("videoId", "");
        if (values.TryGetValue("error_code", out var code)) param.error = new(ParseNumber(code), values["error_description"]);
        if (values.ContainsKey("placement_id"))
            param.placement = new(values["placement_name"], values["placement_reward_name"], ParseNumber(values["placement_reward_amount"]));
        return param;
    }

    /// <summary>Parses the arguments and raises an event with them. If the arguments can't be parsed, logs an error instead.</summary>
    private static void Notify(string json, Action<Param> raise)
    {
        Param param;
        try { param = ParseParam(json); }
        catch (Exception error) when (error is JsonException or KeyNotFoundException)
        {
            Log.Warn($"Ignored a callback of the ad library, since its arguments can't be read: {error.Message}");
            return;
        }
        try { raise(param); }
        catch (Exception error) { KeelLog.Log.Exception(error); }
    }

    /// <summary>Adds a handler to an event, unless it was already added.</summary>
    private static void AddOnce<T>(ref T? current, T listener) where T : Delegate
    {
        if (current?.GetInvocationList().Contains(listener) != true) current = (T)Delegate.Combine(current, listener);
    }

    private static bool ParseBool(string text) => bool.TryParse(text, out var value) && value;
    private static int ParseNumber(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;

    private sealed class EventHandlers
    {
        public Action<string, string, string, string>? Loaded, Displayed, Closed;
        public Action<string, AdError, string, Param>? Failed;
        public Action<string, string, string>? Rewarded;
    }

    /// <summary>The arguments of a callback from the ad library. Arguments that the library hasn't sent keep their default values.</summary>
    public sealed class Param
    {
        public bool callbackResult = true;
        public string platform = "", adType = "", id = "", videoId = "";
        public bool available;
        public AdError? error;
        public RewardVideoPlacement? placement;
    }
}

public sealed record AdError(int Code, string Description)
{
    public override string ToString() => $"{Code} : {Description}";
}

/// <summary>The reward that the ad library has configured for a place where videos are offered.</summary>
public sealed record RewardVideoPlacement(string PlacementName, string RewardName, int RewardAmount)
{
    public override string ToString() => $"{PlacementName} : {RewardName} : {RewardAmount}";
}
