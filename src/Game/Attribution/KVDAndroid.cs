using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Stands in for the native part of the studio's SDK, which only exists for phones. Calls are written to the <see cref="ReportFile"/>. Callbacks run on
/// other threads, as in the native part.
/// </summary>
public static class KVDAndroid
{
    private const int HttpOk = 200;

    private static readonly PerStage<KVDAttributeCallback?> AttributeListenerPerStage = new();
    private static readonly PerStage<KVDHttpCallback?> HttpCallbackPerStage = new();
    private static readonly PerStage<BoolPrefData> IsAgreedPerStage = new(static () => new("kvdPrivacyAgreed", false));

    public static KVDAttributeCallback? AttributeListener { get => AttributeListenerPerStage.Value; set => AttributeListenerPerStage.Value = value; }
    public static KVDHttpCallback? HttpCallback { get => HttpCallbackPerStage.Value; set => HttpCallbackPerStage.Value = value; }

    /// <summary>Whether the player has agreed to the privacy policy.</summary>
    public static bool IsAgreed { get => IsAgreedPerStage.Value.Value; set => IsAgreedPerStage.Value.Value = value; }

    /// <param name="appKey">Not written to the report file, because it is secret.</param>
    public static void kvdSdkInit(string appId, string appKey, string signWay, bool isDebug) =>
        Call("init", ("version", KVDSdk.sdkVer), ("appId", appId), ("signWay", signWay), ("isDebug", isDebug));

    /// <summary>Writes a call to the report file, and then runs the callbacks that the native SDK would run.</summary>
    public static void Call(string method, params (string Name, object? Value)[] values)
    {
        ReportFile.Add("kit", method, "KVDSDK", values.Select(static value => KeyValuePair.Create(value.Name, $"{value.Value}")));
        if (HttpCallback is { } http) Task.Run(() => http.onResponse(HttpOk, method, "{}", null));
        if (method == nameof(KVDSdk.sendAttributeData) && AttributeListener is { } listener)
            Task.Run(() => listener.onAttributionChanged($"{values[0].Value}", $"{values[1].Value}"));
    }

    public static void getDeviceInfo(IGetDeviceInfoCallback callback)
    {
        var deviceInfo = JsonConvert.SerializeObject(new
        {
            model = "desktop", system = Environment.OSVersion.VersionString, version = PlatformUtil.GetVersionName(),
        });
        Task.Run(() => callback.onDeviceInfo(deviceInfo));
    }

    /// <summary>Returns the stored response of an attribution service as JSON; empty if there is none.</summary>
    public static string getAttributionData(string channel) => channel == "appsflyer" && Data.OrNull() is { } data ? data.AdData.AppsflyerAllData : "";
}
