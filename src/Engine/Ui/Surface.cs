namespace Quillet.Engine;

/// <summary>A panel that shows nothing until it is given a picture or a colour.</summary>
public abstract class Surface : Panel
{
    protected internal override void Draw(Painter to, Vec2 size)
    {
        if (Picture is not null || Color != Color.White) base.Draw(to, size);
    }
}
