namespace Quillet.Game.Blocks;

/// <summary>Keeps the screen as it is at the end of a frame, to show it elsewhere.</summary>
public static class ScreenCaptureTool
{
    private static readonly PerStage<Picture?> mCapturedTexture = new();

    public static IEnumerator<Wait> Capture()
    {
        yield return Wait.Frame;
        mCapturedTexture.Value = Renderer.Snapshot();
    }

    /// <summary>None before anything was captured.</summary>
    public static Picture? GetCapturedSprite()
    {
        if (mCapturedTexture.Value is null) Log.Error("Nothing was captured yet");
        return mCapturedTexture.Value;
    }
}
