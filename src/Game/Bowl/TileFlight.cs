using System.Numerics;

namespace Quillet.Game.Bowl;

internal readonly record struct TilePlacement(Vector3 Position, Quaternion Rotation, float Scale);

/// <summary>The movement of a tile to a position in the tray. The tile moves fast at first, and slowly at the end.</summary>
/// <param name="duration">The duration in seconds. Greater than 0.</param>
internal sealed class TileFlight(TilePlacement start, TilePlacement end, float duration)
{
    private float elapsedTime;

    public Vector3 Target => end.Position;
    public bool HasArrived => elapsedTime >= duration;

    /// <summary>Continues the movement and returns where the tile is now.</summary>
    public TilePlacement Update(float seconds)
    {
        elapsedTime = Math.Min(elapsedTime + seconds, duration);
        var progress = elapsedTime / duration;
        var easedProgress = progress * (2 - progress);
        return new(
            Vector3.Lerp(start.Position, end.Position, easedProgress),
            Quaternion.Slerp(start.Rotation, end.Rotation, easedProgress),
            float.Lerp(start.Scale, end.Scale, easedProgress));
    }
}
