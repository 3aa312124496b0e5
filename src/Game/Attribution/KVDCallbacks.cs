namespace Quillet.Game;

/// <summary>Hears of a new attribution. It is called on a thread of the kit.</summary>
public interface KvOnattributeChangedListener
{
    void onAttributionChanged(string jsonAttr);
}

/// <summary>Hears how requests of the kit went. It is called on a thread of the kit.</summary>
public interface KvHttpCallback
{
    void onReponse(int code, string request, string mResponse);
}

/// <summary>What the kit calls when the attribution changes.</summary>
public sealed class KVDAttributeCallback(KvOnattributeChangedListener? listener)
{
    public void onAttributionChanged(string channel, string attribution) => listener?.onAttributionChanged(attribution);
    public void onAppOpenAttribution(string channel, string attribution) { }
}

/// <summary>What the kit calls after a request.</summary>
public sealed class KVDHttpCallback(KvHttpCallback? callback)
{
    public void onResponse(int code, object? request, object? mResponse, object? tag) => callback?.onReponse(code, $"{request}", $"{mResponse}");
}

/// <summary>What the kit calls with what it knows of the computer. The handler hears it on the main thread.</summary>
public sealed class IGetDeviceInfoCallback(KVDSdk sdk, Action<string>? onDeviceInfoAction)
{
    public void onDeviceInfo(string deviceInfo)
    {
        if (onDeviceInfoAction is { } tell) sdk.QueueOnMainThread(_ => tell(deviceInfo));
    }
}
