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
    private static readonly PerStage<Action<Param>?> Loaded = new();
    private static readonly PerStage<Action<Param>?> Displayed = new();
    private static readonly PerStage<Action<Param>?> Closed = new();
    private static readonly PerStage<Action<Param>?> Failed = new();
    private static readonly PerStage<Action<Param>?> Rewarded = new();

    public static event Action<Param> OnAdLoadedEvent { add => AddOnce(Loaded, value); remove => Loaded.Value -= value; }
    public static event Action<Param> OnAdDisplayedEvent { add => AddOnce(Displayed, value); remove => Displayed.Value -= value; }
    public static event Action<Param> OnAdClosedEvent { add => AddOnce(Closed, value); remove => Closed.Value -= value; }
    public static event Action<Param> OnAdDisplayFailedEvent { add => AddOnce(Failed, value); remove => Failed.Value -= value; }

    /// <summary>Raised when a video was watched to its end.</summary>
    public static event Action<Param> OnVideoAdRewardedEvent { add => AddOnce(Rewarded, value); remove => Rewarded.Value -= value; }

    // ---- the callbacks that the ad library calls ----

    public void onAdLoaded(string json) => Raise(Loaded, json);
    public void onAdDisplayed(string json) => Raise(Displayed, json);
    public void onAdClosed(string json) => Raise(Closed, json);
    public void onAdFailedToDisplay(string json) => Raise(Failed, json);
    public void onUserEarnedReward(string json) => Raise(Rewarded, json);

    /// <exception cref="JsonException">The text isn't a JSON object whose values are all texts.</exception>
    /// <exception cref="KeyNotFoundException">An error has no description, or a placement has no name or reward.</exception>
    public static Param ParseParam(string? json)
    {
        var param = new Param();
        if (string.IsNullOrEmpty(json)) return param;
        var values = JsonConvert.DeserializeObject<Dictionary<string, string>>(json);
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

    /// <summary>Parses the arguments and calls the event's handlers. If the arguments can't be parsed, logs a warning instead.</summary>
    private static void Raise(PerStage<Action<Param>?> handlers, string json)
    {
        Param param;
        try { param = ParseParam(json); }
        catch (Exception error) when (error is JsonException or KeyNotFoundException)
        {
            Log.Warn($"Ignored a callback of the ad library, since its arguments can't be read: {error.Message}");
            return;
        }
        try { handlers.Value?.Invoke(param); }
        catch (Exception error) { KeelLog.Log.Exception(error); }
    }

    /// <summary>Adds a handler to an event, unless it was already added.</summary>
    private static void AddOnce(PerStage<Action<Param>?> handlers, Action<Param> handler)
    {
        if (handlers.Value?.GetInvocationList().Contains(handler) != true) handlers.Value += handler;
    }

    private static bool ParseBool(string text) => bool.TryParse(text, out var value) && value;
    private static int ParseNumber(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>Describes an ad in a callback of the ad library. Values that the library hasn't sent keep their defaults.</summary>
    public sealed class Param
    {
        /// <summary>The name of the ad's <see cref="AdKind"/>.</summary>
        public string adType = "";

        /// <summary>The company that provides the ad.</summary>
        public string platform = "";

        public string id = "";
        public string videoId = "";
        public bool available;
        public bool callbackResult = true;
        public AdError? error;
        public RewardVideoPlacement? placement;

        public bool Is(AdKind kind) => adType == $"{kind}";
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
