using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The three stars at the top of the win dialog. They land on the card one after the other.</summary>
public sealed class WinStars
{
    private const float FirstDelay = 0.2f;
    private const float Interval = 0.12f;
    private const float LandingDuration = 0.2f;

    private readonly Panel[] stars = [CreateStar((-134, 84), 122, 12), CreateStar((134, 84), 122, -12), CreateStar((0, 118), 168, 0)];
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Tints = ["#fff3b0", "#ffd76b", Color.White], Lifetime = (0.35f, 0.7f), Speed = (160, 460), Drag = 3,
        ParticleSize = (16, 44), SizesOverLifetime = [1, 0], Anchor = Top, IgnoresLayout = true, UsesWorldSpace = true,
    };

    public void AddTo(Card card)
    {
        // The stars are the first children of the card, so that they are drawn behind its title.
        for (var i = 0; i < stars.Length; i++) stars[i].SetParent(card, keepWorldPosition: false, index: i);
        card.Add(sparks);
    }

    /// <summary>Adds the landing of the stars to an animation. Each star plays a higher note than the one before.</summary>
    /// <param name="isMuted">Whether a star lands without its note. Checked when it lands.</param>
    public void AddLandings(Sequence clip, Func<bool> isMuted)
    {
        foreach (var (index, star) in stars.Index())
        {
            var startTime = FirstDelay + Interval * index;
            star.Alpha = 0;
            clip.Insert(startTime, () => star.Scale = (2.6f, 2.6f))
                .Insert(startTime, star.FadeTo(1, LandingDuration / 2))
                .Insert(startTime, star.ScaleTo(1, LandingDuration).Ease(Ease.QuadIn))
                .Insert(startTime + LandingDuration, () =>
                {
                    sparks.Position = star.Position;
                    sparks.Burst(16);
                    if (!isMuted()) Sound.Instance?.PlaySelectLetter(2 + 2 * index);
                });
        }
    }

    private static Panel CreateStar(Vec2 position, float size, float rotation) =>
        new("Star")
        {
            Picture = "ui/icon-star", Size = (size, size), Position = position, Rotation = rotation, Anchor = Top, IgnoresLayout = true,
        };
}
