using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A bar that shows how many flowers the player has caught in the daily puzzle, and how many are needed for each of the three stars.</summary>
public sealed partial class DailyProgressBar : Component
{
    private const float Width = 430, FlightDelay = 0.4f, FillDuration = 0.4f;

    private readonly Meter meter = new() { Picture = "ui/track-dark", BarPicture = "ui/fill-coral", Size = (Width, 34) };
    private readonly Panel flowerIcon = new("Flower") { Picture = "ui/icon-flower", Size = (66, 66), Anchor = Left, X = -6 };
    private readonly Panel[] stars = [CreateStar(), CreateStar(), CreateStar()];
    private readonly Label countLabel = new("Count") { TextSize = Theme.Small, Anchor = Left, X = 50 };

    private int wordCount = 1;

    /// <summary>The number of flowers that the bar shows. A caught flower is added when it has reached the bar.</summary>
    private int shownFlowers;

    /// <summary>The node to which the player's points fly.</summary>
    public required Node scoreFlowerTrans { get; init; }

    public required ScorePack scorePack { get; init; }

    private float FilledShare => Math.Min(shownFlowers / (float)wordCount, 1);

    public static Node Create(Node pointsTarget, ScorePack scorePack)
    {
        var bar = new DailyProgressBar { scoreFlowerTrans = pointsTarget, scorePack = scorePack };
        return new Node("DailyProgressBar")
        {
            Size = (Width, 34), Children = [bar.meter, .. bar.stars, bar.flowerIcon, bar.countLabel], Components = [bar],
        };
    }

    /// <summary>Resets the bar at the start of a puzzle.</summary>
    /// <param name="words">The number of words in the puzzle.</param>
    public void Init(int words)
    {
        wordCount = words;
        var thresholds = DailyPuzzle.GetStarThresholds(words);
        for (var i = 0; i < stars.Length; i++)
        {
            // A star that would stand at the end of the bar is moved a little to the left.
            var offset = thresholds[i] >= words ? 12 : 0;
            stars[i].X = Width * Math.Min(thresholds[i] / (float)words, 1) - offset;
        }
        Show(DailyPuzzle.CaughtFlowers);
        meter.Value = FilledShare;
    }

    /// <summary>Animates a caught flower that flies to the bar. <see cref="DailyPuzzle.CaughtFlowers"/> already includes it.</summary>
    public void CatchedButterfly(Flower? flower)
    {
        var flowers = DailyPuzzle.CaughtFlowers;
        if (flower is null) Show(flowers);
        else flower.FlyTo(LevelMaster.Instance.HighestUIGroup, flowerIcon, FlightDelay, () => OnFlowerArrived(flowers));
    }

    private void OnFlowerArrived(int flowers)
    {
        var previousStars = DailyPuzzle.CalculateStars(shownFlowers, wordCount);
        Show(Math.Max(flowers, shownFlowers));
        meter.TweenValue(meter.Value, FilledShare, FillDuration, value => meter.Value = value);
        flowerIcon.KillTweens();
        flowerIcon.Scale = Vec2.One;
        flowerIcon.PunchScale((0.35f, 0.35f), 0.5f, 3);
        Sound.Instance?.Play(Sound.Others.GetCoin, 1);
        var newStars = DailyPuzzle.CalculateStars(shownFlowers, wordCount);
        for (var i = previousStars; i < newStars; i++)
        {
            stars[i].PunchScale((0.7f, 0.7f), 0.6f, 3);
            Sound.Instance?.Play(Sound.Others.Getmedal, 1);
        }
    }

    private void Show(int flowers)
    {
        shownFlowers = flowers;
        countLabel.SetNumber(flowers);
        var litStars = DailyPuzzle.CalculateStars(flowers, wordCount);
        for (var i = 0; i < stars.Length; i++) stars[i].Color = i < litStars ? "#ffc531" : "#7f93a8";
    }

    private static Panel CreateStar() => new("Star") { Picture = "ui/star", Size = (46, 46), Anchor = Left };
}
