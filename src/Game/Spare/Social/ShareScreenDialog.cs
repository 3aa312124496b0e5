using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Lets the player share a screenshot, which is taken when the dialog is created. It is shown in a corner of the usual picture.</summary>
public sealed class ShareScreenDialog : Dialog
{
    /// <summary>The height of the screenshot as a share of the whole picture.</summary>
    private const float ScreenshotHeight = 0.76f;

    private const float BorderWidth = 12;

    private readonly Picture screenshot = Snapshots.Take();

    /// <summary>The size of the screen in relation to its height.</summary>
    private readonly Vec2 aspectRatio = Stage.Screen.Size / Stage.Screen.Size.Y;

    protected override Node CreateView()
    {
        var area = new ShareArea();
        var photo = new Panel("Screen") { Picture = screenshot, Size = aspectRatio * area.Height * ScreenshotHeight };
        area.Add(new Panel
        {
            Color = Color.White, Size = photo.Size + (BorderWidth, BorderWidth), Anchor = BottomLeft, Pivot = Vec2.Zero, Position = (22, 22),
            Children = [photo],
        });
        return new Card("Your screen", Theme.Blue) { Close = ClickClose, Spacing = 28, Children = [area, new ButtonFBShare("main", area)] };
    }
}
