namespace Quillet.Game;

/// <summary>The ad library. A desktop has none, so a test takes the place of each video. It answers by <see cref="AdEvents"/>.</summary>
public static class ADUtil
{
    public static bool IsRewardVideoReady() => Stage.Kept.Find(nameof(TestVideo)) is null;

    public static void ShowRewardVideo()
    {
        if (IsRewardVideoReady()) Stage.Kept.Add(TestVideo.Make());
    }
}
