namespace Quillet.Game;

/// <summary>Receives results from the attribution service, and raises events for them on the main thread.</summary>
public sealed class AppsFlyerTrackerCallbacks : Component
{
    private static readonly PerStage<AppsFlyerTrackerCallbacks?> InstancePerStage = new();
    private static readonly PerStage<Action<string>?> DataHandlersPerStage = new(), ErrorHandlersPerStage = new();

    /// <summary>The instance that was created most recently.</summary>
    public static AppsFlyerTrackerCallbacks? Instance => InstancePerStage.Value.OrNull();

    // "- value + value" ensures that a handler is only called once, even if it is added twice.
    public static event Action<string> ReceiveConversionDataEvent
    {
        add => DataHandlersPerStage.Value = DataHandlersPerStage.Value - value + value;
        remove => DataHandlersPerStage.Value -= value;
    }
    public static event Action<string> ReceiveConversionEventError
    {
        add => ErrorHandlersPerStage.Value = ErrorHandlersPerStage.Value - value + value;
        remove => ErrorHandlersPerStage.Value -= value;
    }

    public void onConversionDataSuccess(string conversionData)
    {
        LogCallback("AppsFlyerTrackerCallbacks:: got conversion data = " + conversionData);
        DataHandlersPerStage.Value?.Invoke(conversionData);
    }

    public void onConversionDataFail(string error)
    {
        LogCallback("AppsFlyerTrackerCallbacks:: got conversion data error = " + error);
        ErrorHandlersPerStage.Value?.Invoke(error);
    }

    public void onAppOpenAttribution(string result) => LogCallback("AppsFlyerTrackerCallbacks:: got onAppOpenAttribution  = " + result);
    public void onAppOpenAttributionFailure(string error) => LogCallback("AppsFlyerTrackerCallbacks:: got onAppOpenAttributionFailure error = " + error);

    protected override void OnCreate() => InstancePerStage.Value = this;

    private static void LogCallback(string text) => KeelLog.Log.Info(text);
}
