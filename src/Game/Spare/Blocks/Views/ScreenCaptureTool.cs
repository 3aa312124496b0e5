namespace Quillet.Game.Blocks;

/// <summary>Takes a screenshot at the end of a frame, for example as the background of a page.</summary>
public static class ScreenCaptureTool
{
    private static readonly PerStage<Picture?> LastScreenshot = new();

    public static IEnumerator<Wait> Capture()
    {
        yield return Wait.Frame;
        LastScreenshot.Value = Snapshots.Take();
    }

    /// <summary>Returns the last screenshot, or null if there is none.</summary>
    public static Picture? GetCapturedSprite()
    {
        if (LastScreenshot.Value is null) Log.Error("There is no screenshot. Capture must be called first");
        return LastScreenshot.Value;
    }
}
