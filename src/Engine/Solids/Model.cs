using System.Numerics;
using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>
/// The form of a solid thing: triangles for the eye, and a few convex pieces for what bumps into it. It is about one unit
/// large, lies around (0, 0, 0), and its y points up.
/// </summary>
public sealed class Model(Model.Vertex[] corners, ushort[] triangles, Vector4[][] pieces, Quaternion front, int drawn)
{
    private const int Magic = 0x31444C53;

    /// <summary>Three for each triangle, turning anti-clockwise as seen from outside.</summary>
    public ushort[] Triangles => triangles;
    /// <summary>How many of them are seen. The rest can only be touched, such as what closes the hole of a ring.</summary>
    public int VisibleTriangleCount => drawn;
    public Vertex[] Vertices => corners;
    /// <summary>Each piece is what is stretched tightly around some balls: a place and, as the last number, a radius.</summary>
    public Vector4[][] ConvexPieces => pieces;
    /// <summary>The turn in which it shows its best side to someone in front of it.</summary>
    public Quaternion FrontRotation => front;
    /// <summary>How far the farthest corner lies from the middle.</summary>
    public float BoundingRadius { get; } = corners.Length == 0 ? 0 : corners.Max(static corner => corner.Position.Length());

    public static Model Read(byte[] file)
    {
        using var reader = new BinaryReader(new MemoryStream(file));
        if (reader.ReadInt32() != Magic) throw new InvalidDataException("This is no model");
        var front = new Quaternion(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
        var corners = new Vertex[reader.ReadUInt16()];
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(corners.AsSpan()));
        var triangles = new ushort[reader.ReadUInt16() * 3];
        var drawn = reader.ReadUInt16();
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(triangles.AsSpan()));
        if (triangles.Any(corner => corner >= corners.Length)) throw new InvalidDataException("A triangle of the model has no such corner");
        var pieces = new Vector4[reader.ReadByte()][];
        for (var i = 0; i < pieces.Length; i++)
        {
            pieces[i] = new Vector4[reader.ReadByte()];
            reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(pieces[i].AsSpan()));
        }
        return new(corners, triangles, pieces, front, drawn);
    }

    /// <summary>How far along a ray, given in the model's own units, it is hit; infinity if it isn't.</summary>
    public float Raycast(Vector3 from, Vector3 along)
    {
        var nearest = float.PositiveInfinity;
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var a = corners[triangles[i]].Position;
            var (ab, ac) = (corners[triangles[i + 1]].Position - a, corners[triangles[i + 2]].Position - a);
            var across = Vector3.Cross(along, ac);
            var depth = Vector3.Dot(ab, across);
            if (depth < 1e-9f) continue;
            var u = Vector3.Dot(from - a, across) / depth;
            if (u is < 0 or > 1) continue;
            var up = Vector3.Cross(from - a, ab);
            var v = Vector3.Dot(along, up) / depth;
            if (v < 0 || u + v > 1) continue;
            nearest = Math.Min(nearest, Vector3.Dot(ac, up) / depth);
        }
        return nearest;
    }

    /// <summary>A corner as its file and the shader have it.</summary>
    [StructLayout(LayoutKind.Sequential)]
    public struct Vertex
    {
        public Vector3 Position;
        /// <summary>In 127ths.</summary>
        public sbyte NormalX, NormalY, NormalZ;
        /// <summary>From dull to shining, in 127ths.</summary>
        public sbyte Gloss;
        public byte Red, Green, Blue, Alpha;
    }
}
