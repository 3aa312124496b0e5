namespace Quillet.Game;

/// <summary>A star of the tournament that flies across the screen. This is only an animation; the player already owns the star.</summary>
internal static class FlyingStar
{
    /// <summary>Creates a star and lets it fly between two world positions.</summary>
    /// <param name="layer">The parent of the star. It should be drawn above both positions.</param>
    public static void Launch(Node layer, Vec2 from, Vec2 to, float seconds, float startScale, float endScale)
    {
        var star = layer.Add(new Panel("Star")
        {
            Picture = TournamentAppearance.Current.Star, Size = (110, 110), Scale = (startScale, startScale),
        });
        star.WorldPosition = from;
        star.ScaleTo(endScale, seconds);
        star.RotateTo(-72, seconds);
        star.FollowPathInWorld([CUtils.GetMiddlePoint(from, to, 0.5f), to], seconds).Ease(Ease.QuadInOut);
        star.AddComponent(new RubyFly()).DelayDestroy(seconds);
    }
}
