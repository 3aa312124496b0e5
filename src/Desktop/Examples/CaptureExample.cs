using Quillet.Game.Blocks;
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>The screen as it was, on a card of its own.</summary>
internal static class CaptureExample
{
    public static Node Create()
    {
        var shown = new Panel { Size = (320, 500), Y = 60, Fit = PictureFit.Contain, Active = false };
        var page = new Node { Children = [shown] };
        page.Add(new Button(Green, "Capture") { Name = "Capture", Y = -290, Click = () => page.StartCoroutine(Take(shown)) });
        Stage.Post(() => page.StartCoroutine(Take(shown)));
        return page;
    }

    private static IEnumerator<Wait> Take(Panel shown)
    {
        yield return Wait.For(ScreenCaptureTool.Capture());
        (shown.Picture, shown.Active) = (ScreenCaptureTool.GetCapturedSprite(), true);
    }
}
