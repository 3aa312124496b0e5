namespace Quillet.Game;

/// <summary>What the ad library tells, always on the main thread and never from within a call to it.</summary>
public static class AdEvents
{
    /// <summary>A video was watched to its end: the platform, the ad and the video.</summary>
    public static event Action<string, string, string>? OnVideoAdRewardedEvent;
    /// <summary>An ad has left the screen: its kind, the platform, the ad and the video.</summary>
    public static event Action<string, string, string, string>? OnAdClosedEvent;

    internal static void onUserEarnedReward(string platform, string id, string videoId) => OnVideoAdRewardedEvent?.Invoke(platform, id, videoId);
    internal static void onAdClosed(string adType, string platform, string id, string videoId) => OnAdClosedEvent?.Invoke(adType, platform, id, videoId);
}
