using System.Numerics;
using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>
/// A 3D model: triangles to draw, and simple convex shapes for collisions. The model is about one unit large, and its centre is at (0, 0, 0). Y points
/// up.
/// </summary>
public sealed class Model(Model.Vertex[] vertices, ushort[] triangles, Vector4[][] convexPieces, Quaternion frontRotation, int visibleTriangleCount)
{
    /// <summary>The first four bytes of a model file: "SLD1".</summary>
    private const int FileSignature = 0x31444C53;

    /// <summary>
    /// A ray only hits a triangle if the determinant is at least this. Otherwise, it is nearly parallel to the triangle or comes from behind.
    /// </summary>
    private const float MinDeterminant = 1e-9f;

    /// <summary>The indexes of the vertices, three for each triangle. Seen from outside, they are anticlockwise.</summary>
    public ushort[] Triangles => triangles;

    /// <summary>
    /// The number of triangles that are drawn. The others only matter for <see cref="Raycast"/>, such as those that close the hole of a ring.
    /// </summary>
    public int VisibleTriangleCount => visibleTriangleCount;

    public Vertex[] Vertices => vertices;

    /// <summary>
    /// The convex shapes that stand for the model in collisions. Each shape is the hull around a few spheres. X, Y and Z of a vector are the centre
    /// of a sphere, and W is its radius.
    /// </summary>
    public Vector4[][] ConvexPieces => convexPieces;

    /// <summary>The rotation in which the player sees the model's best side.</summary>
    public Quaternion FrontRotation => frontRotation;

    /// <summary>The distance from the model's centre to its farthest vertex.</summary>
    public float BoundingRadius { get; } = vertices.Length == 0 ? 0 : vertices.Max(static vertex => vertex.Position.Length());

    /// <exception cref="InvalidDataException">The file isn't a model, or a triangle refers to a missing vertex.</exception>
    public static Model Read(byte[] file)
    {
        using var reader = new BinaryReader(new MemoryStream(file));
        if (reader.ReadInt32() != FileSignature) throw new InvalidDataException("The file isn't a model");
        var frontRotation = new Quaternion(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
        var vertices = new Vertex[reader.ReadUInt16()];
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(vertices.AsSpan()));
        var triangles = new ushort[reader.ReadUInt16() * 3];
        var visibleTriangleCount = reader.ReadUInt16();
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(triangles.AsSpan()));
        if (triangles.Any(index => index >= vertices.Length))
            throw new InvalidDataException("A triangle of the model refers to a vertex that doesn't exist");
        var convexPieces = new Vector4[reader.ReadByte()][];
        for (var i = 0; i < convexPieces.Length; i++)
        {
            convexPieces[i] = new Vector4[reader.ReadByte()];
            reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(convexPieces[i].AsSpan()));
        }
        return new(vertices, triangles, convexPieces, frontRotation, visibleTriangleCount);
    }

    /// <summary>Returns where a ray hits the model, as a multiple of the direction's length. Returns infinity if the ray misses the model.</summary>
    /// <param name="from">The start of the ray. Like the direction, it is in the model's own coordinates.</param>
    public float Raycast(Vector3 from, Vector3 direction)
    {
        // Finds the nearest hit with the Möller-Trumbore algorithm. As usual there, u and v are the position of the hit along two sides of the triangle.
        var nearest = float.PositiveInfinity;
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var a = vertices[triangles[i]].Position;
            var ab = vertices[triangles[i + 1]].Position - a;
            var ac = vertices[triangles[i + 2]].Position - a;
            var p = Vector3.Cross(direction, ac);
            var determinant = Vector3.Dot(ab, p);
            if (determinant < MinDeterminant) continue;
            var u = Vector3.Dot(from - a, p) / determinant;
            if (u is < 0 or > 1) continue;
            var q = Vector3.Cross(from - a, ab);
            var v = Vector3.Dot(direction, q) / determinant;
            if (v < 0 || u + v > 1) continue;
            var distance = Vector3.Dot(ac, q) / determinant;
            nearest = Math.Min(nearest, distance);
        }
        return nearest;
    }

    /// <summary>A vertex of the model. The fields have the same order in model files and in the shaders.</summary>
    [StructLayout(LayoutKind.Sequential)]
    public struct Vertex
    {
        public Vector3 Position;

        /// <summary>The direction in which the surface faces. Each component is from -127 to 127.</summary>
        public sbyte NormalX, NormalY, NormalZ;

        /// <summary>How shiny the surface is, from 0 (matt) to 127.</summary>
        public sbyte Gloss;

        public byte Red, Green, Blue, Alpha;
    }
}
