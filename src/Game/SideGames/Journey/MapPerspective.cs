namespace Quillet.Game.SideGames;

/// <summary>How a level looks at its position on the screen. Levels further up are further away.</summary>
internal static class MapPerspective
{
    /// <summary>Returns the scale of a level's button. Higher levels look smaller, because they are further away.</summary>
    /// <param name="height">The height of the level above the lower edge of the screen.</param>
    public static float GetScale(float height)
    {
        const float normalScaleHeight = 405, smallScaleHeight = 1440, smallScale = 0.74f;
        var progress = (height - normalScaleHeight) / (smallScaleHeight - normalScaleHeight);
        return float.Lerp(1, smallScale, Math.Clamp(progress, -0.2f, 1.2f));
    }

    /// <summary>Returns the opacity of a level's button. Levels near the upper edge of the screen are invisible.</summary>
    /// <param name="distance">The distance of the level from the upper edge of the screen.</param>
    public static float GetAlpha(float distance)
    {
        const float invisibleDistance = 440, opaqueDistance = 620;
        return Math.Clamp((distance - invisibleDistance) / (opaqueDistance - invisibleDistance), 0, 1);
    }
}
