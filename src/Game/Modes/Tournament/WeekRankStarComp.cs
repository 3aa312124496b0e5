using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The counter for the stars that the player earns in a tournament level. Stars are saved at once; their flight is only an animation.</summary>
public sealed class WeekRankStarComp : Component
{
    private const float FlightDelay = 0.5f, CountDuration = 0.3f;

    private readonly Label countLabel = new("Count") { TextSize = 34, X = 24 };
    private readonly Particles sparks = new("Light")
    {
        Picture = "ui/spark", Tints = ["#fff3b0", Color.White], Lifetime = (0.3f, 0.6f), Speed = (80, 260), Drag = 3,
        ParticleSize = (12, 32), SizesOverLifetime = [1, 0], Anchor = Left, X = 30,
    };

    /// <summary>The number of earned stars that are still flying to the counter.</summary>
    private int flyingStars;

    /// <summary>The number of stars that the counter shows.</summary>
    private int shownStars;

    private Tween? countTween;

    /// <summary>The star in the counter. Earned stars fly to it. After a win, they fly from it to the player's total.</summary>
    public Panel starTrans { get; } = new("Star") { Size = (70, 70), Anchor = Left, Position = (30, 2) };

    /// <summary>
    /// The stars of the level that the player has just won. The tournament's total already includes them. The counter shows them until the win dialog opens.
    /// </summary>
    public int WonStars { get; set; }

    /// <summary>The number of earned stars that have reached the counter.</summary>
    private int ArrivedStars => Math.Max(Data.LevelData.LevelProgressStar.Value + WonStars - flyingStars, 0);

    public static WeekRankStarComp Create()
    {
        var counter = new WeekRankStarComp();
        var panel = new Panel("Stars") { Picture = "ui/bar", Size = (128, 54), Children = [counter.countLabel, counter.sparks, counter.starTrans] };
        return panel.AddComponent(counter);
    }

    /// <summary>Shows the number of stars that have reached the counter. Hides the counter if no tournament is running.</summary>
    public void UpdateContent()
    {
        starTrans.Picture = TournamentAppearance.Current.Star;
        Node.Active = Data.WeekendRankData.IsDuringRank.Value;
        Show(ArrivedStars);
    }

    /// <summary>Lets new stars fly from a cell of the board to the counter, after the letters of the found word have arrived on the board.</summary>
    public void AddStar(Node cell, int count)
    {
        flyingStars += count;
        StartCoroutine(FlyStars(count, cell.WorldPosition));
    }

    /// <summary>Counts down to 0 while the stars fly to the player's total after a win.</summary>
    public void PlayEndAni(float duration) => CountTo(0, duration);

    public void Show(int stars)
    {
        countTween?.Kill();
        SetNumber(stars);
    }

    protected override void OnDisable() => flyingStars = 0;

    private IEnumerator<Wait> FlyStars(int count, Vec2 from)
    {
        yield return Wait.Seconds(FlightDelay);
        for (var i = 0; i < count; i++)
        {
            FlyingStar.Launch(
                LevelMaster.Instance.HighestUIGroup, from, starTrans.WorldPosition,
                WeekRankParam.AddStarFlyTime, WeekRankParam.AddStarStartScale, WeekRankParam.AddStarEndScale);
            yield return Wait.Seconds(WeekRankParam.AddStarFlyInterBaseTime);
        }
        // Wait until the last star has arrived.
        yield return Wait.Seconds(WeekRankParam.AddStarFlyTime - WeekRankParam.AddStarFlyInterBaseTime);
        flyingStars -= count;
        Sound.Instance?.Play(Sound.Others.Butterfly_Catch, 1);
        CountTo(ArrivedStars, CountDuration);
        sparks.Burst(14);
        starTrans.KillTweens();
        starTrans.Scale = Vec2.One;
        starTrans.PunchScale((0.35f, 0.35f), 0.5f, 3);
    }

    private void CountTo(int stars, float seconds)
    {
        countTween?.Kill();
        countTween = this.TweenValue(shownStars, stars, seconds, value => SetNumber((int)MathF.Round(value)));
    }

    private void SetNumber(int stars)
    {
        shownStars = stars;
        countLabel.SetNumber(stars);
    }
}
