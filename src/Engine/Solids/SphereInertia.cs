using System.Numerics;
using Jitter2.LinearMath;

namespace Quillet.Engine;

/// <summary>Calculates the inertia of bodies that consist of spheres: how hard it is to rotate them.</summary>
internal static class SphereInertia
{
    /// <summary>Returns the inertia of a body with a total mass of 1. The mass of each sphere depends on its volume.</summary>
    public static JSymmetricMatrix Calculate(Vector4[][] convexPieces, float scale)
    {
        // The small constants keep mass and inertia above 0 if the spheres have no radius.
        var totalMass = 0f;
        var inertia = new Vector3(1e-4f);
        foreach (var sphere in convexPieces.SelectMany(static piece => piece))
        {
            var center = new Vector3(sphere.X, sphere.Y, sphere.Z) * scale;
            var radius = sphere.W * scale;
            var mass = radius * radius * radius + 1e-6f;
            totalMass += mass;
            var squares = center * center;
            var ownInertia = 0.4f * radius * radius;
            var offsetInertia = new Vector3(squares.Y + squares.Z, squares.X + squares.Z, squares.X + squares.Y);
            inertia += mass * (offsetInertia + new Vector3(ownInertia));
        }
        inertia /= totalMass;
        return new() { M11 = inertia.X, M22 = inertia.Y, M33 = inertia.Z };
    }
}
