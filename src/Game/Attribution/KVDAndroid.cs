using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Stands in for the kit itself, which runs on phones only: all that it is told goes to the <see cref="ReportFile"/>, and like the
/// kit it answers on a thread of its own.
/// </summary>
public static class KVDAndroid
{
    private const int Good = 200;

    private static readonly PerStage<KVDAttributeCallback?> attributeListener = new();
    private static readonly PerStage<KVDHttpCallback?> httpCallback = new();
    private static readonly PerStage<BoolPrefData> agreed = new(static () => new("kvdPrivacyAgreed", false));

    public static KVDAttributeCallback? AttributeListener { get => attributeListener.Value; set => attributeListener.Value = value; }
    public static KVDHttpCallback? HttpCallback { get => httpCallback.Value; set => httpCallback.Value = value; }
    /// <summary>Whether the player has agreed to what it keeps.</summary>
    public static bool IsAgreed { get => agreed.Value.Value; set => agreed.Value.Value = value; }

    /// <param name="appKey">It is a secret, so it isn't written down.</param>
    public static void kvdSdkInit(string appId, string appKey, string signWay, bool isDebug) =>
        Call("init", ("version", KVDSdk.sdkVer), ("appId", appId), ("signWay", signWay), ("isDebug", isDebug));

    public static void Call(string method, params (string Name, object? Value)[] values)
    {
        ReportFile.Add("kit", method, "KVDSDK", values.Select(static value => KeyValuePair.Create(value.Name, $"{value.Value}")));
        if (HttpCallback is { } http) Task.Run(() => http.onResponse(Good, method, "{}", null));
        if (method == nameof(KVDSdk.sendAttributeData) && AttributeListener is { } listener)
            Task.Run(() => listener.onAttributionChanged($"{values[0].Value}", $"{values[1].Value}"));
    }

    public static void getDeviceInfo(IGetDeviceInfoCallback callback)
    {
        var about = JsonConvert.SerializeObject(new
        {
            model = "desktop", system = Environment.OSVersion.VersionString, version = PlatformUtil.GetVersionName(),
        });
        Task.Run(() => callback.onDeviceInfo(about));
    }

    public static string getAttributionData(string channel) => channel == "appsflyer" && Data.OrNull() is { } data ? data.AdData.AppsflyerAllData : "";
}
