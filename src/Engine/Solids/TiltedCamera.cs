using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// Looks down on solid things at a slant, without perspective. What it sees lies over the pictures of the cameras before it
/// and below those after it. It is drawn anew only when something has moved.
/// </summary>
public sealed class TiltedCamera : Camera
{
    private readonly List<Solid> solids = [];
    private SolidRenderer? picture;
    private int version;

    public TiltedCamera(string name = "TiltedCamera") : base(name) => LayerMask = 0;

    /// <summary>How many degrees above the horizon it stands.</summary>
    public float Tilt { get; init; } = 60;
    public IReadOnlyList<Solid> Solids => solids;

    /// <summary>The direction in which it looks.</summary>
    public Vector3 ViewDirection => new(0, -MathF.Sin(Angle), -MathF.Cos(Angle));
    /// <summary>What is up on the screen.</summary>
    public Vector3 Up => new(0, MathF.Cos(Angle), -MathF.Sin(Angle));

    private float Angle => Tilt * (MathF.PI / 180);

    public Solid Add(Solid solid)
    {
        solids.Add(solid);
        version++;
        return solid;
    }

    public void Remove(Solid solid)
    {
        if (solids.Remove(solid)) version += solid.Version + 1;
    }

    public Vec2 ToScreen(Vector3 place) => ToScreen(new Vec2(place.X, Vector3.Dot(place, Up)));

    /// <summary>The place at a height over the ground that is seen at a point of the screen.</summary>
    public Vector3 FromScreen(Vec2 screen, float height)
    {
        var at = FromScreen(screen);
        return new(at.X, height, (height * Up.Y - at.Y) / -Up.Z);
    }

    /// <summary>What is seen at a point of the screen, if no widget takes the pointer there.</summary>
    public Solid? FindSolid(Vec2 screen) => Picking.FrontMost(screen) is null ? FrontMost(FromScreen(screen)) : null;

    /// <summary>What is seen at a point of the own picture, in units from its middle.</summary>
    public Solid? FrontMost(Vec2 at)
    {
        const float Away = 100;
        var from = new Vector3(at.X, 0, 0) + Up * at.Y - ViewDirection * Away;
        var (found, nearest) = (default(Solid), float.PositiveInfinity);
        foreach (var solid in solids)
        {
            if (!solid.Touchable || solid.Hidden || solid.Raycast(from, ViewDirection) is var far && far >= nearest) continue;
            (found, nearest) = (solid, solid.Raycast(from, ViewDirection));
        }
        return found;
    }

    internal override void DrawWorld(Painter to)
    {
        if (solids.Count == 0) return;
        var now = version;
        foreach (var solid in solids) now += solid.Version;
        picture ??= new();
        picture.Draw(this, now);
        to.BeginNode(Matrix3x2.Identity, 1, 0, 0);
        to.Texture(picture.Texture, picture.Filled);
    }

    protected override void OnActiveChanged(bool alive)
    {
        base.OnActiveChanged(alive);
        if (alive) return;
        picture?.Dispose();
        picture = null;
    }
}
