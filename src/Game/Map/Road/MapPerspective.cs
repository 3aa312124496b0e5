namespace Quillet.Game;

/// <summary>
/// Makes the map look as if it led away from the player: objects further up on the screen are a little smaller and fade out at the horizon.
/// </summary>
public static class MapPerspective
{
    /// <summary>The heights of the horizon and of the lower end of the haze in front of it, as shares of the screen's height from below.</summary>
    public const float Horizon = 0.775f, HazeEnd = 0.69f;

    private const float NearScale = 1.04f, FarScale = 0.74f;

    /// <param name="height">A height on the screen, from 0 at the lower edge to 1 at the upper one.</param>
    public static float GetScale(float height) => float.Lerp(NearScale, FarScale, Math.Clamp(height / Horizon, 0, 1));
}
