using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>The kinds of ads, by the names that the ad library uses.</summary>
public enum AdKind { rewardVideo, interstitial, banner, nativeAd, appBack }

/// <summary>
/// Where the ad library reports what becomes of its ads: always on the main thread, never from within a call to it, each time
/// with a flat JSON text. Whoever wants to know listens to the events.
/// </summary>
public sealed class AdEvents : MonoSingleton<AdEvents>
{
    private static readonly PerStage<Heard> heard = new(static () => new());

    // Kind, platform, ad and video
    public static event Action<string, string, string, string> OnAdLoadedEvent
    {
        add => Add(ref heard.Value.Loaded, value);
        remove => heard.Value.Loaded -= value;
    }
    public static event Action<string, string, string, string> OnAdDisplayedEvent
    {
        add => Add(ref heard.Value.Displayed, value);
        remove => heard.Value.Displayed -= value;
    }
    public static event Action<string, string, string, string> OnAdClosedEvent
    {
        add => Add(ref heard.Value.Closed, value);
        remove => heard.Value.Closed -= value;
    }
    public static event Action<string, AdError, string, Param> OnAdDisplayFailedEvent
    {
        add => Add(ref heard.Value.Failed, value);
        remove => heard.Value.Failed -= value;
    }
    /// <summary>A video was watched to its end: platform, ad and video.</summary>
    public static event Action<string, string, string> OnVideoAdRewardedEvent
    {
        add => Add(ref heard.Value.Rewarded, value);
        remove => heard.Value.Rewarded -= value;
    }

    public void onAdLoaded(string json) => Tell(json, static param => heard.Value.Loaded?.Invoke(param.adType, param.platform, param.id, param.videoId));
    public void onAdDisplayed(string json) => Tell(json, static param => heard.Value.Displayed?.Invoke(param.adType, param.platform, param.id, param.videoId));
    public void onAdClosed(string json) => Tell(json, static param => heard.Value.Closed?.Invoke(param.adType, param.platform, param.id, param.videoId));
    public void onAdFailedToDisplay(string json) => Tell(json, static param => heard.Value.Failed?.Invoke(param.adType, new(0, ""), param.platform, param));
    public void onUserEarnedReward(string json) => Tell(json, static param => heard.Value.Rewarded?.Invoke(param.platform, param.id, param.videoId));

    /// <exception cref="JsonException">It is no object of texts.</exception>
    /// <exception cref="KeyNotFoundException">Half of what belongs together is missing.</exception>
    public static Param ParseParam(string? paramJson)
    {
        var param = new Param();
        if (string.IsNullOrEmpty(paramJson) || JsonConvert.DeserializeObject<Dictionary<string, string>>(paramJson) is not { } texts) return param;
        if (texts.TryGetValue("callback_result", out var result)) param.callbackResult = bool.TryParse(result, out var yes) && yes;
        if (texts.TryGetValue("available", out var available)) param.available = bool.TryParse(available, out var yes) && yes;
        param.platform = texts.GetValueOrDefault("platform", "");
        param.adType = texts.GetValueOrDefault("adType", "");
        param.id = texts.GetValueOrDefault("id", "");
        param.videoId = texts.GetValueOrDefault("videoId", "");
        if (texts.TryGetValue("error_code", out var code)) param.error = new(Number(code), texts["error_description"]);
        if (texts.ContainsKey("placement_id"))
            param.placement = new(texts["placement_name"], texts["placement_reward_name"], Number(texts["placement_reward_amount"]));
        return param;
    }

    /// <summary>A text that can't be read is dropped.</summary>
    private static void Tell(string json, Action<Param> raise)
    {
        Param param;
        try { param = ParseParam(json); }
        catch (Exception error) when (error is JsonException or KeyNotFoundException)
        {
            Log.Warn($"The ad library sent something that can't be read: {error.Message}");
            return;
        }
        try { raise(param); }
        catch (Exception error) { KeelLog.Log.Exception(error); }
    }

    /// <summary>Nobody hears twice.</summary>
    private static void Add<T>(ref T? all, T listener) where T : Delegate
    {
        if (all?.GetInvocationList().Contains(listener) != true) all = (T)Delegate.Combine(all, listener);
    }

    private static int Number(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;

    private sealed class Heard
    {
        public Action<string, string, string, string>? Loaded, Displayed, Closed;
        public Action<string, AdError, string, Param>? Failed;
        public Action<string, string, string>? Rewarded;
    }

    public sealed class Param
    {
        public bool callbackResult = true;
        public string platform = "", adType = "", id = "", videoId = "";
        public bool available;
        public AdError? error;
        public RewardVideoPlacement? placement;
    }
}

public sealed record AdError(int code, string description)
{
    public override string ToString() => $"{code} : {description}";
}

/// <summary>What the library says that a video is watched for.</summary>
public sealed record RewardVideoPlacement(string placementName, string rewardName, int rewardAmount)
{
    public override string ToString() => $"{placementName} : {rewardName} : {rewardAmount}";
}
