namespace Quillet.Game;

// The size of the letter wheel.
public sealed partial class Pan
{
    /// <summary>The radius of the circle on which the letters stand, in local units of the circle. 0 if there are no letters.</summary>
    public float Radius => Circle.LocalPositions is [var first, ..] ? first.Length : 0;
}
