namespace Quillet.Game;

// Messages that nobody waits for. All of them raise one event, with their name and what they say.
public sealed partial class IronSourceEvents
{
    private static readonly PerStage<Action<string, object?>?> others = new();

    public static event Action<string, object?> onOtherEvent
    {
        add => others.Value = others.Value - value + value;
        remove => others.Value -= value;
    }

    public void onRewardedVideoAdOpened(string text) => Tell(nameof(onRewardedVideoAdOpened));
    public void onRewardedVideoAdStarted(string text) => Tell(nameof(onRewardedVideoAdStarted));
    public void onRewardedVideoAdEnded(string text) => Tell(nameof(onRewardedVideoAdEnded));
    public void onInterstitialAdReady(string text) => Tell(nameof(onInterstitialAdReady));
    public void onInterstitialAdOpened(string text) => Tell(nameof(onInterstitialAdOpened));
    public void onInterstitialAdClosed(string text) => Tell(nameof(onInterstitialAdClosed));
    public void onInterstitialAdShowSucceeded(string text) => Tell(nameof(onInterstitialAdShowSucceeded));
    public void onInterstitialAdClicked(string text) => Tell(nameof(onInterstitialAdClicked));
    public void onInterstitialAdRewarded(string text) => Tell(nameof(onInterstitialAdRewarded));
    public void onOfferwallOpened(string text) => Tell(nameof(onOfferwallOpened));
    public void onOfferwallClosed(string text) => Tell(nameof(onOfferwallClosed));
    public void onBannerAdLoaded(string text) => Tell(nameof(onBannerAdLoaded));
    public void onBannerAdClicked(string text) => Tell(nameof(onBannerAdClicked));
    public void onBannerAdScreenPresented(string text) => Tell(nameof(onBannerAdScreenPresented));
    public void onBannerAdScreenDismissed(string text) => Tell(nameof(onBannerAdScreenDismissed));
    public void onBannerAdLeftApplication(string text) => Tell(nameof(onBannerAdLeftApplication));
    public void onScreenOpen(string text) => Tell(nameof(onScreenOpen));
    public void viewDidAppear(string text) => Tell(nameof(viewDidAppear));
    public void viewWillDisappear(string text) => Tell(nameof(viewWillDisappear));

    public void onInterstitialAdLoadFailed(string text) => TellError(nameof(onInterstitialAdLoadFailed), text);
    public void onInterstitialAdShowFailed(string text) => TellError(nameof(onInterstitialAdShowFailed), text);
    public void onOfferwallShowFailed(string text) => TellError(nameof(onOfferwallShowFailed), text);
    public void onGetOfferwallCreditsFailed(string text) => TellError(nameof(onGetOfferwallCreditsFailed), text);
    public void onBannerAdLoadFailed(string text) => TellError(nameof(onBannerAdLoadFailed), text);

    public void onOfferwallAvailable(string text) => Tell(nameof(onOfferwallAvailable), text == "true");
    public void onRewardedVideoAvailabilityChanged(string text)
    {
        GameAnalytics.LogEvent(nameof(onRewardedVideoAvailabilityChanged), [KeyValuePair.Create("value", $"{text == "true"}")]);
        Tell(nameof(onRewardedVideoAvailabilityChanged), text == "true");
    }

    public void onWordInterstitialAdComplete(string text) => TellObject(nameof(onWordInterstitialAdComplete), text);
    public void onOfferwallAdCredited(string text) => TellObject(nameof(onOfferwallAdCredited), text);

    private static void Tell(string message, object? about = null) => others.Value?.Invoke(message, about);

    private static void TellError(string message, string text)
    {
        if (others.Value is not null && ReadError(text) is { } error) Tell(message, error);
    }

    private static void TellObject(string message, string text)
    {
        if (others.Value is not null && Read(text, static json => json) is { } about) Tell(message, about);
    }
}
