/*
 * Captures the screen once after the page is created and again at each click on the button. Both
 * start the same coroutine, which puts the result on the preview panel.
 */
using Quillet.Game.Blocks;
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>Shows how to capture the screen and display the picture on a panel.</summary>
internal static class CaptureExample
{
    public static Node Create()
    {
        // Hidden until the first capture has given it a picture.
        var preview = new Panel { Size = (320, 500), Y = 60, Fit = PictureFit.Contain, Active = false };
        var page = new Node { Children = [preview] };
        page.Add(new Button(Green, "Capture") { Name = "Capture", Y = -290, Click = () => page.StartCoroutine(CaptureTo(preview)) });
        Stage.Post(() => page.StartCoroutine(CaptureTo(preview)));
        return page;
    }

    private static IEnumerator<Wait> CaptureTo(Panel preview)
    {
        // The captured sprite is fetched only after this wait, when the capture has finished.
        yield return Wait.For(ScreenCaptureTool.Capture());
        preview.Picture = ScreenCaptureTool.GetCapturedSprite();
        preview.Active = true;
    }
}
