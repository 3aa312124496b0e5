namespace Quillet.Engine;

/// <summary>A panel that is invisible until it has a picture or a colour.</summary>
public abstract class Surface : Panel
{
    private protected override void DrawPanel(Painter painter, Vec2 size, Picture? picture, Color color)
    {
        if (picture is not null || color != Color.White) base.DrawPanel(painter, size, picture, color);
    }
}
