using System.Numerics;

namespace Quillet.Engine;

/// <summary>A 3D model that a <see cref="TiltedCamera"/> shows.</summary>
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

    /// <summary>The solid has no outline while this is null.</summary>
    public Color? OutlineColor { get => outlineColor; set => Set(ref outlineColor, value); }

    /// <summary>Whether the camera finds the solid under the pointer.</summary>
    public bool IsTouchable { get; init; } = true;

    /// <summary>Increases with every visible change.</summary>
    internal int Version { get; private set; }

    /// <summary>Returns how far along a ray the solid is hit; infinity if it isn't.</summary>
    /// <param name="direction">Must have a length of 1.</param>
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
        Version++;
    }
}
