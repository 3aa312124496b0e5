using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shares all that is on the screen when this is made: as a photograph, in a corner of the usual picture.</summary>
public sealed class ShareScreenDialog : Dialog
{
    private const float High = 0.76f, Rim = 12;

    private readonly Picture screen = Renderer.Snapshot();
    private readonly Vec2 shape = Stage.Screen.Size / Stage.Screen.Size.Y;

    protected override Node CreateView()
    {
        var area = new ShareArea();
        var photo = new Panel("Screen") { Picture = screen, Size = shape * area.Height * High };
        area.Add(new Panel
        {
            Color = Color.White, Size = photo.Size + (Rim, Rim), Anchor = BottomLeft, Pivot = Vec2.Zero, Position = (22, 22),
            Children = [photo],
        });
        return new Card("Your screen", Theme.Blue) { Close = ClickClose, Spacing = 28, Children = [area, new ButtonFBShare("main", area)] };
    }
}
