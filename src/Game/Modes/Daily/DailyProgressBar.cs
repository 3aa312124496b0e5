using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Counts the flowers of the day, and lights a star for so many.</summary>
public sealed class DailyProgressBar : Component
{
    private const float Width = 430, FlightDelay = 0.4f, FillTime = 0.4f;

    private readonly Meter picImage = new() { Picture = "ui/track-dark", Bar = "ui/fill-coral", Size = (Width, 34) };
    private readonly Panel GetFlower = new("Flower") { Picture = "ui/icon-flower", Size = (66, 66), Anchor = Left, X = -6 };
    private readonly Panel[] stars = [.. Enumerable.Range(0, 3).Select(static _ => new Panel("Star") { Picture = "ui/star", Size = (46, 46), Anchor = Left })];
    private readonly Label count = new("Count") { TextSize = Theme.Small, Anchor = Left, X = 50 };

    private int words = 1, shown;

    /// <summary>To here points fly.</summary>
    public required Node scoreFlowerTrans { get; init; }
    public required ScorePack scorePack { get; init; }

    /// <summary>Stars for the flowers caught so far.</summary>
    public int GetCurrentCatchedNums() => DailyPuzzle.CalculateStars(DailyPuzzle.Flowers, words);
    public int getLengthA() => DailyPuzzle.Flowers;

    public static Node Create(Node pointsFlyTo, ScorePack scorePack)
    {
        var bar = new DailyProgressBar { scoreFlowerTrans = pointsFlyTo, scorePack = scorePack };
        return new Node("DailyProgressBar") { Size = (Width, 34), Children = [bar.picImage, .. bar.stars, bar.GetFlower, bar.count], Components = [bar] };
    }

    /// <summary>At the start of a puzzle.</summary>
    /// <param name="words">How many there are to find.</param>
    public void Init(int words)
    {
        this.words = words;
        var thresholds = DailyPuzzle.GetStarThresholds(words);
        for (var i = 0; i < stars.Length; i++) stars[i].X = Width * Math.Min(thresholds[i] / (float)words, 1) - (thresholds[i] >= words ? 12 : 0);
        Show(DailyPuzzle.Flowers);
        picImage.Value = Share;
    }

    /// <summary>The flower is the player's; it only has to get here.</summary>
    public void CatchedButterfly(Flower? from)
    {
        var flowers = DailyPuzzle.Flowers;
        if (from is null) Show(flowers);
        else from.FlyTo(LevelMaster.instance.HighestUIGroup, GetFlower, FlightDelay, () => Land(flowers));
    }

    private float Share => Math.Min(shown / (float)words, 1);

    private void Land(int flowers)
    {
        var before = DailyPuzzle.CalculateStars(shown, words);
        Show(Math.Max(flowers, shown));
        picImage.TweenValue(picImage.Value, Share, FillTime, value => picImage.Value = value);
        GetFlower.KillTweens();
        GetFlower.Scale = Vec2.One;
        GetFlower.PunchScale((0.35f, 0.35f), 0.5f, 3);
        Sound.instance?.Play(Sound.Others.GetCoin, 1);
        for (var i = before; i < DailyPuzzle.CalculateStars(shown, words); i++)
        {
            stars[i].PunchScale((0.7f, 0.7f), 0.6f, 3);
            Sound.instance?.Play(Sound.Others.Getmedal, 1);
        }
    }

    private void Show(int flowers)
    {
        shown = flowers;
        count.SetNumber(flowers);
        var lit = DailyPuzzle.CalculateStars(flowers, words);
        for (var i = 0; i < stars.Length; i++) stars[i].Color = i < lit ? "#ffc531" : "#7f93a8";
    }
}
