namespace Quillet.Game;

/// <summary>Receives new attributions from the SDK, which calls this on its own threads.</summary>
public interface KvOnattributeChangedListener
{
    void onAttributionChanged(string attribution);
}

/// <summary>Receives the results of the SDK's requests. The SDK calls this on its own threads.</summary>
public interface KvHttpCallback
{
    void onResponse(int code, string request, string response);
}

/// <summary>Passes a new attribution from the SDK to the game's listener.</summary>
public sealed class KVDAttributeCallback(KvOnattributeChangedListener? listener)
{
    public void onAttributionChanged(string channel, string attribution) => listener?.onAttributionChanged(attribution);
    public void onAppOpenAttribution(string channel, string attribution) { }
}

/// <summary>Passes the result of a request from the SDK to the game's callback.</summary>
public sealed class KVDHttpCallback(KvHttpCallback? callback)
{
    public void onResponse(int code, object? request, object? response, object? tag) => callback?.onResponse(code, $"{request}", $"{response}");
}

/// <summary>Passes information about the computer from the SDK to a callback, which is called on the main thread.</summary>
public sealed class IGetDeviceInfoCallback(KVDSdk sdk, Action<string>? callback)
{
    public void onDeviceInfo(string deviceInfo)
    {
        if (callback is { } handler) sdk.QueueOnMainThread(_ => handler(deviceInfo));
    }
}
