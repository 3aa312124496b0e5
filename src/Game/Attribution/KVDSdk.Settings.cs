namespace Quillet.Game;

using Parameters = IReadOnlyDictionary<string, string>;

// The SDK's methods for settings, callbacks and information about the player. The SDK requires these names.
public sealed partial class KVDSdk
{
    public void setTags(params string[] tags)
    {
        if (tags is null or []) return;
        KvdLog.Write($"setTags . >>>>>tags=[\"{string.Join("\",\"", tags)}\"]");
        if (checkAvailable()) KVDAndroid.Call(nameof(setTags), ("tags", string.Join(',', tags)));
    }

    /// <summary>Sets parameters for the SDK's reports about online time. This also works before the SDK is initialised.</summary>
    public void setOnlineTimeParams(Parameters? onlineTimeParams)
    {
        if (onlineTimeParams is null) return;
        KvdLog.Write("onlineTimeParams . >>>>>onlineTimeParams=" + ToJson(onlineTimeParams));
        KVDAndroid.Call(nameof(setOnlineTimeParams), ("onlineTimeParams", ToJson(onlineTimeParams)));
    }

    public void getDeviceInfo(Action<string>? deviceInfoCallback)
    {
        if (checkAvailable() && deviceInfoCallback is not null) KVDAndroid.getDeviceInfo(new IGetDeviceInfoCallback(this, deviceInfoCallback));
    }

    /// <summary>Reports whether the player agrees to the use of data under Californian law. This also works before the SDK is initialised.</summary>
    public void trackCCPA(bool isAgree, Parameters? customParams) =>
        KVDAndroid.Call("trackccpa", ("isAgree", isAgree), ("customParams", ToJson(customParams)));

    public void setUserIsAgreePrivatePolicy(bool isAgree) => KVDAndroid.IsAgreed = isAgree;
    public bool isUserAgreePrivatePolicy() => KVDAndroid.IsAgreed;

    /// <summary>Returns the stored response of an attribution service as JSON; empty if there is none.</summary>
    public string getAttributeWithChannel(AttributeChannel channel) =>
        KVDAndroid.getAttributionData(channel == AttributeChannel.Adjust ? "adjust" : "appsflyer");

    public void setOnAttributeListener(KvOnattributeChangedListener listener)
    {
        KvdLog.Write("setOnAttributeListener success.");
        if (checkAvailable()) KVDAndroid.AttributeListener = new KVDAttributeCallback(listener);
    }

    public void setHttpCallback(KvHttpCallback callback)
    {
        KvdLog.Write("setHttpCallback success.");
        if (checkAvailable()) KVDAndroid.HttpCallback = new KVDHttpCallback(callback);
    }
}
