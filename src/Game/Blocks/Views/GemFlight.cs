namespace Quillet.Game.Blocks;

/// <summary>Animates collected gems that fly to their counters.</summary>
public static class GemFlight
{
    /// <summary>The number of paths on which a gem can fly: a straight line, a wave, a loop and an arc.</summary>
    public const int PathCount = 4;

    /// <summary>The seconds between the starts of two gems that fly to the same counter.</summary>
    private const float StartInterval = 0.1f;

    /// <param name="path">The number of the path, from 0 to <see cref="PathCount"/> - 1. Path 0 is a straight line.</param>
    public static void FlyToCounter(this Node gem, UICollectItem counter, int path)
    {
        var delay = (counter.FlyingCount - 1) * StartInterval;
        new Sequence(gem)
            .Insert(delay, gem.ScaleTo(1.5f, 0.2f).Ease(Ease.SineOut))
            .Insert(delay + 0.5f, gem.FlyAlongPath(counter.WorldPosition, path, 0.6f))
            .Insert(delay + 0.7f, gem.ScaleTo(0.6f, 0.4f))
            .Then(() =>
            {
                gem.Destroy();
                counter.OnGemLanded();
            });
    }

    private static Tween FlyAlongPath(this Node gem, Vec2 end, int path, float seconds)
    {
        if (path == 0) return gem.MoveInWorldTo(end, seconds).Ease(Ease.BackIn);
        var start = gem.WorldPosition;
        var width = Stage.Random.Between(0.4f, 0.6f);
        // The gem's path bends towards the counter's side of the page, so that the gem stays on the page.
        var signedWidth = end.X < start.X ? -width : width;
        return gem.TweenValue(0, 1, seconds, progress =>
        {
            var linePosition = Vec2.Lerp(start, end, progress);
            var maxOffset = Math.Min(Vec2.Distance(linePosition, start), Vec2.Distance(linePosition, end)) * (1 - progress);
            var (sin, cos) = MathF.SinCos(MathF.Tau * progress);
            var offset = path switch
            {
                1 => new Vec2(sin * signedWidth, 0),
                2 => new Vec2(cos * signedWidth, sin * width),
                _ => new Vec2(MathF.Cos(MathF.PI / 2 * progress) * signedWidth, 0),
            };
            gem.WorldPosition = linePosition + offset * maxOffset;
        }).Ease(Ease.QuadIn);
    }
}
