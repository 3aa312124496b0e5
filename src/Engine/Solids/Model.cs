using System.Numerics;
using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>
/// A 3D model: triangles to draw, and convex pieces for collisions. It is about one unit large and centred at the origin. Y points up.
/// </summary>
public sealed class Model(Model.Vertex[] vertices, ushort[] triangles, Vector4[][] convexPieces, Quaternion frontRotation, int visibleTriangleCount)
{
    /// <summary>The first four bytes of a model file: "SLD1".</summary>
    private const int FileSignature = 0x31444C53;

    /// <summary>A ray that is nearly parallel to a triangle, or comes from behind, misses it.</summary>
    private const float MinDeterminant = 1e-9f;

    /// <summary>Three vertex indexes per triangle, anticlockwise as seen from outside.</summary>
    public ushort[] Triangles => triangles;

    /// <summary>The number of triangles that are drawn. The others only matter for <see cref="Raycast"/>, such as those that close a ring's hole.</summary>
    public int VisibleTriangleCount => visibleTriangleCount;

    public Vertex[] Vertices => vertices;

    /// <summary>Each piece is the convex hull of a few spheres. A sphere is given by its centre and, as W, its radius.</summary>
    public Vector4[][] ConvexPieces => convexPieces;

    /// <summary>The rotation in which the model shows its best side to a viewer in front of it.</summary>
    public Quaternion FrontRotation => frontRotation;

    /// <summary>Distance from the origin to the farthest vertex.</summary>
    public float BoundingRadius { get; } = vertices.Length == 0 ? 0 : vertices.Max(static vertex => vertex.Position.Length());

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
        if (triangles.Any(index => index >= vertices.Length)) throw new InvalidDataException("A triangle of the model refers to a vertex that doesn't exist");
        var convexPieces = new Vector4[reader.ReadByte()][];
        for (var i = 0; i < convexPieces.Length; i++)
        {
            convexPieces[i] = new Vector4[reader.ReadByte()];
            reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(convexPieces[i].AsSpan()));
        }
        return new(vertices, triangles, convexPieces, frontRotation, visibleTriangleCount);
    }

    /// <summary>Returns how far along a ray the model is hit, in multiples of the direction's length; infinity if it isn't hit.</summary>
    /// <param name="from">In the model's own coordinates, like the direction.</param>
    public float Raycast(Vector3 from, Vector3 direction)
    {
        // The Möller-Trumbore algorithm.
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
            nearest = Math.Min(nearest, Vector3.Dot(ac, q) / determinant);
        }
        return nearest;
    }

    /// <summary>A vertex in the layout of the file and of the shaders.</summary>
    [StructLayout(LayoutKind.Sequential)]
    public struct Vertex
    {
        public Vector3 Position;

        /// <summary>From -127 to 127.</summary>
        public sbyte NormalX, NormalY, NormalZ;

        /// <summary>From 0 (matt) to 127 (shiny).</summary>
        public sbyte Gloss;

        public byte Red, Green, Blue, Alpha;
    }
}
