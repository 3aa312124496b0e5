namespace Quillet.Game;

/// <summary>Receives the callbacks of the attribution service on the main thread, and raises them as events.</summary>
public sealed class AppsFlyerTrackerCallbacks : Component
{
    private static readonly PerStage<AppsFlyerTrackerCallbacks?> InstancePerStage = new();
    private static readonly PerStage<Action<string>?> DataHandlersPerStage = new(), ErrorHandlersPerStage = new();

    /// <summary>The instance that was created last.</summary>
    public static AppsFlyerTrackerCallbacks? Instance => InstancePerStage.Value.OrNull();

    // Removes the handler before adding it, so that a handler that is added twice is only called once.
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
