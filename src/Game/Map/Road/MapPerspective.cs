namespace Quillet.Game;

/// <summary>The land tilts away from the player: what lies further up on the screen is a little smaller, and fades at the horizon.</summary>
public static class MapPerspective
{
    /// <summary>The horizon and where the haze before it ends, as shares of the height from below.</summary>
    public const float Horizon = 0.775f, HazeEnd = 0.69f;

    private const float Nearest = 1.04f, Farthest = 0.74f;

    /// <param name="share">The height on the screen, from 0 below to 1 above.</param>
    public static float GetScale(float share) => float.Lerp(Nearest, Farthest, Math.Clamp(share / Horizon, 0, 1));
}
