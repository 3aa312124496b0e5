using System.Numerics;

namespace Quillet.Engine;

/// <summary>A model that stands somewhere in front of a <see cref="TiltedCamera"/>.</summary>
public sealed class Solid(Model model)
{
    private Vector3 place;
    private Quaternion turn = Quaternion.Identity;
    private float scale = 1;
    private Color? rim;
    private bool hidden;

    public Model Model => model;
    public Vector3 Position { get => place; set => Set(ref place, value); }
    public Quaternion Rotation { get => turn; set => Set(ref turn, value); }
    public float Scale { get => scale; set => Set(ref scale, value); }
    public bool Hidden { get => hidden; set => Set(ref hidden, value); }
    /// <summary>A line around all of it, for what is touched or chosen.</summary>
    public Color? OutlineColor { get => rim; set => Set(ref rim, value); }
    /// <summary>Whether the camera finds it under the pointer.</summary>
    public bool Touchable { get; init; } = true;

    /// <summary>Counts the changes that can be seen.</summary>
    internal int Version { get; private set; }

    /// <summary>How far along a ray of length 1 it is hit; infinity if it isn't.</summary>
    public float Raycast(Vector3 from, Vector3 along)
    {
        var reach = model.BoundingRadius * scale;
        if (Vector3.Cross(place - from, along).LengthSquared() > reach * reach) return float.PositiveInfinity;
        var back = Quaternion.Conjugate(turn);
        return model.Raycast(Vector3.Transform(from - place, back) / scale, Vector3.Transform(along, back)) * scale;
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Version++;
    }
}
