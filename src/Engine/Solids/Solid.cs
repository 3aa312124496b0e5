using System.Numerics;

namespace Quillet.Engine;

/// <summary>A 3D model at a position in the world, which a <see cref="TiltedCamera"/> shows.</summary>
public sealed class Solid(Model model)
{
    private Vector3 position;
    private Quaternion rotation = Quaternion.Identity;
    private float scale = 1;
    private Color? outlineColor;
    private bool isHidden;

    public Model Model => model;
    public Vector3 Position { get => position; set => Set(ref position, value); }
    public Quaternion Rotation { get => rotation; set => Set(ref rotation, value); }
    public float Scale { get => scale; set => Set(ref scale, value); }
    public bool IsHidden { get => isHidden; set => Set(ref isHidden, value); }

    /// <summary>The colour of the outline; null for no outline.</summary>
    public Color? OutlineColor { get => outlineColor; set => Set(ref outlineColor, value); }

    /// <summary>Whether the player can click the solid.</summary>
    public bool IsTouchable { get; init; } = true;

    /// <summary>The number of visible changes so far.</summary>
    internal int ChangeCount { get; private set; }

    /// <summary>Returns the distance at which a ray hits the solid, or infinity if the ray misses it.</summary>
    /// <param name="direction">The direction of the ray. Its length must be 1.</param>
    public float Raycast(Vector3 from, Vector3 direction)
    {
        var radius = model.BoundingRadius * scale;
        if (Vector3.Cross(position - from, direction).LengthSquared() > radius * radius) return float.PositiveInfinity;
        var toModel = Quaternion.Conjugate(rotation);
        return model.Raycast(Vector3.Transform(from - position, toModel) / scale, Vector3.Transform(direction, toModel)) * scale;
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        ChangeCount++;
    }
}
