/*
 * Gives the physics engine a convex shape by answering its support queries from scaled spheres,
 * with the unweighted average of their centres as its centre.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quillet.Engine;

/// <summary>The shape of a body: the smallest convex shape around a few spheres.</summary>
internal sealed class SphereHull : RigidBodyShape
{
    private readonly Vector4[] spheres;
    private readonly Vector3 center;

    public SphereHull(Vector4[] piece, float scale)
    {
        // Scales the radius in W along with the position: (1, 2, 0, 0.5) at scale 2 becomes (2, 4,
        // 0, 1).
        spheres = [.. piece.Select(sphere => sphere * scale)];
        foreach (var sphere in spheres) center += new Vector3(sphere.X, sphere.Y, sphere.Z) / spheres.Length;
        UpdateWorldBoundingBox(0);
    }

    /// <summary>Finds the point of the hull that lies farthest in a direction.</summary>
    public override void SupportMap(in JVector direction, out JVector result)
    {
        // The radius is added as a length, so the direction must have length 1.
        var unit = Vector3.Normalize(direction);
        var farthest = spheres[0];
        var maxDistance = float.MinValue;
        foreach (var sphere in spheres)
        {
            // Along +X, a sphere at 1 with radius 3 reaches 4 and beats one at 2 with radius 1.
            var distance = sphere.X * unit.X + sphere.Y * unit.Y + sphere.Z * unit.Z + sphere.W;
            if (distance > maxDistance)
            {
                farthest = sphere;
                maxDistance = distance;
            }
        }
        result = new(farthest.X + unit.X * farthest.W, farthest.Y + unit.Y * farthest.W, farthest.Z + unit.Z * farthest.W);
    }

    public override void GetCenter(out JVector point) => point = center;
}
