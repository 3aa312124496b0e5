namespace Quillet.Game;

/// <summary>Called when the SDK has found out through which campaign the player found the game. Calls come from other threads.</summary>
public interface KvOnattributeChangedListener
{
    void onAttributionChanged(string attribution);
}

/// <summary>Receives the responses to the SDK's requests. Calls come from other threads.</summary>
public interface KvHttpCallback
{
    void onResponse(int code, string request, string response);
}

/// <summary>Passes attribution data from the SDK to the game's listener.</summary>
public sealed class KVDAttributeCallback(KvOnattributeChangedListener? listener)
{
    public void onAttributionChanged(string channel, string attribution) => listener?.onAttributionChanged(attribution);
    public void onAppOpenAttribution(string channel, string attribution) { }
}

/// <summary>Passes the response to a request from the SDK to the game's callback.</summary>
public sealed class KVDHttpCallback(KvHttpCallback? callback)
{
    public void onResponse(int code, object? request, object? response, object? tag) => callback?.onResponse(code, $"{request}", $"{response}");
}

/// <summary>Passes information about the player's computer to a callback on the main thread.</summary>
public sealed class IGetDeviceInfoCallback(KVDSdk sdk, Action<string>? callback)
{
    public void onDeviceInfo(string deviceInfo)
    {
        if (callback is { } handler) sdk.QueueOnMainThread(_ => handler(deviceInfo));
    }
}
