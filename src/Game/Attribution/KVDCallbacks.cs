namespace Quillet.Game;

/// <summary>Is notified of a new attribution, on a thread of the SDK.</summary>
public interface KvOnattributeChangedListener
{
    void onAttributionChanged(string attribution);
}

/// <summary>Is notified of the results of the SDK's requests, on a thread of the SDK.</summary>
public interface KvHttpCallback
{
    void onResponse(int code, string request, string response);
}

/// <summary>Called by the SDK when the attribution has changed.</summary>
public sealed class KVDAttributeCallback(KvOnattributeChangedListener? listener)
{
    public void onAttributionChanged(string channel, string attribution) => listener?.onAttributionChanged(attribution);
    public void onAppOpenAttribution(string channel, string attribution) { }
}

/// <summary>Called by the SDK after a request.</summary>
public sealed class KVDHttpCallback(KvHttpCallback? callback)
{
    public void onResponse(int code, object? request, object? response, object? tag) => callback?.onResponse(code, $"{request}", $"{response}");
}

/// <summary>Called by the SDK with information about the computer, which is passed to the handler on the main thread.</summary>
public sealed class IGetDeviceInfoCallback(KVDSdk sdk, Action<string>? callback)
{
    public void onDeviceInfo(string deviceInfo)
    {
        if (callback is { } handler) sdk.QueueOnMainThread(_ => handler(deviceInfo));
    }
}
