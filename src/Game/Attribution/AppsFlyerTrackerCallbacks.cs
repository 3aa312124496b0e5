namespace Quillet.Game;

/// <summary>Receives the callbacks of the attribution service, on the main thread, and raises them as events.</summary>
public sealed class AppsFlyerTrackerCallbacks : Component
{
    private static readonly PerStage<AppsFlyerTrackerCallbacks?> _inst = new();
    private static readonly PerStage<Action<string>?> _ReceiveConversionData = new(), _ReceiveConversionError = new();

    /// <summary>The instance that was created last.</summary>
    public static AppsFlyerTrackerCallbacks? inst => _inst.Value.OrNull();

    // A handler that is added twice is called only once.
    public static event Action<string> ReceiveConversionDataEvent
    {
        add => _ReceiveConversionData.Value = _ReceiveConversionData.Value - value + value;
        remove => _ReceiveConversionData.Value -= value;
    }
    public static event Action<string> ReceiveConversionEventError
    {
        add => _ReceiveConversionError.Value = _ReceiveConversionError.Value - value + value;
        remove => _ReceiveConversionError.Value -= value;
    }

    public void onConversionDataSuccess(string conversionData)
    {
        printCallback("AppsFlyerTrackerCallbacks:: got conversion data = " + conversionData);
        _ReceiveConversionData.Value?.Invoke(conversionData);
    }

    public void onConversionDataFail(string error)
    {
        printCallback("AppsFlyerTrackerCallbacks:: got conversion data error = " + error);
        _ReceiveConversionError.Value?.Invoke(error);
    }

    public void onAppOpenAttribution(string validateResult) => printCallback("AppsFlyerTrackerCallbacks:: got onAppOpenAttribution  = " + validateResult);
    public void onAppOpenAttributionFailure(string error) => printCallback("AppsFlyerTrackerCallbacks:: got onAppOpenAttributionFailure error = " + error);

    protected override void OnCreate() => _inst.Value = this;

    private static void printCallback(string text) => KeelLog.Log.Info(text);
}
