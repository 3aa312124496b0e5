namespace Quillet.Game.Blocks;

/// <summary>The ways of gems to their counters. Those that go together fly alike.</summary>
public static class GemFlight
{
    /// <summary>Straight, after it has drawn back; and swinging, in a loop or in a bow around the straight line.</summary>
    public const int PathCount = 4;

    public static Tween FlyTo(this Node gem, Vec2 end, int way, float seconds)
    {
        if (way == 0) return gem.MoveInWorldTo(end, seconds).Ease(Ease.BackIn);
        var (start, width) = (gem.WorldPosition, Stage.Random.Between(0.4f, 0.6f));
        // First to the side where the counter is, so that none leaves the page.
        var side = end.X < start.X ? -width : width;
        return gem.TweenValue(0, 1, seconds, share =>
        {
            var line = Vec2.Lerp(start, end, share);
            var aside = Math.Min(Vec2.Distance(line, start), Vec2.Distance(line, end)) * (1 - share);
            var (sin, cos) = MathF.SinCos(MathF.Tau * share);
            gem.WorldPosition = line + (way switch
            {
                1 => new Vec2(sin * side, 0),
                2 => new Vec2(cos * side, sin * width),
                _ => new Vec2(MathF.Cos(MathF.PI / 2 * share) * side, 0),
            }) * aside;
        }).Ease(Ease.QuadIn);
    }
}
