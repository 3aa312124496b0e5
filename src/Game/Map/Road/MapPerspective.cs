namespace Quillet.Game;

/// <summary>Gives the map perspective: objects further up on the screen are a little smaller, and fade out at the horizon.</summary>
public static class MapPerspective
{
    /// <summary>The heights of the horizon and of the haze's lower end, as shares of the screen's height, measured from the bottom.</summary>
    public const float Horizon = 0.775f, HazeEnd = 0.69f;

    private const float NearScale = 1.04f, FarScale = 0.74f;

    /// <summary>Returns the scale of objects at this height on the screen.</summary>
    /// <param name="height">The height, from 0 at the lower edge of the screen to 1 at the upper edge.</param>
    public static float GetScale(float height) => float.Lerp(NearScale, FarScale, Math.Clamp(height / Horizon, 0, 1));
}
