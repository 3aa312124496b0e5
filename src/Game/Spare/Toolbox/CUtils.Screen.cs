namespace Quillet.Game;

// Helper methods for the screen and what it shows.
public static partial class CUtils
{
    /// <summary>Reports the progress of the game's start by an event. The caller must run the result as a coroutine.</summary>
    public static IEnumerator<Wait> SetLoadText(int progress)
    {
        yield return Wait.FrameEnd;
        EventDispatcher.TriggerEvent(GlobalEvents.StartAppLoading, progress);
        yield return Wait.FrameEnd;
    }

    /// <summary>Whether the board of a level has to be adjusted: there is a banner ad, and the window isn't tall.</summary>
    public static bool NeedAdjustWordRegion() => AppFacade.Instance.GetAdManager.IsBannerAvailable() && Stage.Screen.HeightToWidth < 1.8;

    /// <summary>Whether the centre of a node is in the visible area of a camera, or close to it.</summary>
    /// <param name="delta">How far outside the node may be, as a fraction of the visible area.</param>
    public static bool IsObjectSeenByCamera(Camera camera, Node node, float delta) =>
        new Rect(Vec2.Zero, Vec2.One).Grow(delta).Contains(camera.ToViewport(node.WorldPosition));

    /// <summary>Creates a picture from the lower left part of an image.</summary>
    public static Picture CreateSprite(Pixels texture, int width, int height)
    {
        const int BytesPerPixel = 4;
        var rgba = new byte[width * height * BytesPerPixel];
        // The rows of an image begin at the top.
        var firstRow = texture.Height - height;
        for (var row = 0; row < height; row++)
            Array.Copy(texture.Rgba, (firstRow + row) * texture.Width * BytesPerPixel, rgba, row * width * BytesPerPixel, width * BytesPerPixel);
        return Pictures.Create(width, height, rgba);
    }
}
