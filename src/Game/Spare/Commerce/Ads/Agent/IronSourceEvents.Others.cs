/*
 * Turns messages of the ad library into one shared event that carries the message's name and an
 * optional value. Each public method passes its own name to one of three helpers: Raise sends the
 * value as it is, RaiseError first parses the text into an IronSourceError, and RaiseObject parses
 * it into a JSON object. RaiseError and RaiseObject end in Raise, and rely on the parsing methods
 * in the other part of the class. The names come from nameof, so renaming a method also changes
 * what handlers receive.
 */
namespace Quillet.Game;

// Messages without an event of their own. All of them raise onOtherEvent.
public sealed partial class IronSourceEvents
{
    private static readonly PerStage<Action<string, object?>?> OtherHandlers = new();

    /// <summary>Raised with the name of the message, and with its value if it has one.</summary>
    public static event Action<string, object?> onOtherEvent
    {
        // Subtracting first keeps a handler from being listed twice. It also moves a repeated
        // handler to the end: with A and B present, adding A again gives B, A. With no handlers
        // yet, the subtraction yields null and the addition starts the list.
        add => OtherHandlers.Value = OtherHandlers.Value - value + value;
        remove => OtherHandlers.Value -= value;
    }

    public void onRewardedVideoAdOpened(string text) => Raise(nameof(onRewardedVideoAdOpened));
    public void onRewardedVideoAdStarted(string text) => Raise(nameof(onRewardedVideoAdStarted));
    public void onRewardedVideoAdEnded(string text) => Raise(nameof(onRewardedVideoAdEnded));
    public void onInterstitialAdReady(string text) => Raise(nameof(onInterstitialAdReady));
    public void onInterstitialAdOpened(string text) => Raise(nameof(onInterstitialAdOpened));
    public void onInterstitialAdClosed(string text) => Raise(nameof(onInterstitialAdClosed));
    public void onInterstitialAdShowSucceeded(string text) => Raise(nameof(onInterstitialAdShowSucceeded));
    public void onInterstitialAdClicked(string text) => Raise(nameof(onInterstitialAdClicked));
    public void onInterstitialAdRewarded(string text) => Raise(nameof(onInterstitialAdRewarded));
    public void onOfferwallOpened(string text) => Raise(nameof(onOfferwallOpened));
    public void onOfferwallClosed(string text) => Raise(nameof(onOfferwallClosed));
    public void onBannerAdLoaded(string text) => Raise(nameof(onBannerAdLoaded));
    public void onBannerAdClicked(string text) => Raise(nameof(onBannerAdClicked));
    public void onBannerAdScreenPresented(string text) => Raise(nameof(onBannerAdScreenPresented));
    public void onBannerAdScreenDismissed(string text) => Raise(nameof(onBannerAdScreenDismissed));
    public void onBannerAdLeftApplication(string text) => Raise(nameof(onBannerAdLeftApplication));
    public void onScreenOpen(string text) => Raise(nameof(onScreenOpen));
    public void viewDidAppear(string text) => Raise(nameof(viewDidAppear));
    public void viewWillDisappear(string text) => Raise(nameof(viewWillDisappear));

    /// <summary>
    /// Text that isn't a JSON object still raises the event, with error code -1. An object without
    /// "error_code" raises nothing, and only a warning is logged.
    /// </summary>
    public void onInterstitialAdLoadFailed(string text) => RaiseError(nameof(onInterstitialAdLoadFailed), text);
    public void onInterstitialAdShowFailed(string text) => RaiseError(nameof(onInterstitialAdShowFailed), text);
    public void onOfferwallShowFailed(string text) => RaiseError(nameof(onOfferwallShowFailed), text);
    public void onGetOfferwallCreditsFailed(string text) => RaiseError(nameof(onGetOfferwallCreditsFailed), text);
    public void onBannerAdLoadFailed(string text) => RaiseError(nameof(onBannerAdLoadFailed), text);

    /// <summary>
    /// Only the exact text "true" gives true; "True" or an empty text gives false.
    /// </summary>
    public void onOfferwallAvailable(string text) => Raise(nameof(onOfferwallAvailable), text == "true");
    public void onRewardedVideoAvailabilityChanged(string text)
    {
        // Logged before raising, and even when there are no handlers. The formatted value is
        // "True" or "False", with a capital letter, while handlers receive a bool.
        GameAnalytics.LogEvent(nameof(onRewardedVideoAvailabilityChanged), [KeyValuePair.Create("value", $"{text == "true"}")]);
        Raise(nameof(onRewardedVideoAvailabilityChanged), text == "true");
    }

    public void onWordInterstitialAdComplete(string text) => RaiseObject(nameof(onWordInterstitialAdComplete), text);
    public void onOfferwallAdCredited(string text) => RaiseObject(nameof(onOfferwallAdCredited), text);

    private static void Raise(string message, object? value = null) => OtherHandlers.Value?.Invoke(message, value);

    private static void RaiseError(string message, string text)
    {
        // Checking for handlers first avoids parsing, and thus also the warning about unreadable
        // text, when nobody listens.
        if (OtherHandlers.Value is not null && ParseError(text) is { } error) Raise(message, error);
    }

    private static void RaiseObject(string message, string text)
    {
        // The identity function hands the parsed JObject itself to the handlers. Unlike in
        // RaiseError, text that isn't a JSON object raises nothing.
        if (OtherHandlers.Value is not null && Parse(text, static json => json) is { } value) Raise(message, value);
    }
}
