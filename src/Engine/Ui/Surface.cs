namespace Quillet.Engine;

/// <summary>A panel that is invisible until it has a picture or a colour.</summary>
public abstract class Surface : Panel
{
    protected internal override void Draw(Painter painter, Vec2 size)
    {
        if (Picture is not null || Color != Color.White) base.Draw(painter, size);
    }
}
