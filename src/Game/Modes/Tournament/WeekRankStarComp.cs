using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Counts the stars of the level in play. What flies there is the player's already.</summary>
public sealed class WeekRankStarComp : Component
{
    private const float FlightDelay = 0.5f, CountTime = 0.3f;

    private readonly Label starCount = new("Count") { TextSize = 34, X = 24 };
    private readonly Particles light = new("Light")
    {
        Picture = "ui/spark", Tints = ["#fff3b0", Color.White], Lifetime = (0.3f, 0.6f), Speed = (80, 260), Drag = 3, PieceSize = (12, 32), SizesOverLifetime = [1, 0],
        Anchor = Left, X = 30,
    };
    private int flying, curStar;
    private Tween? counting;

    /// <summary>Where stars land, and from where they leave after the win.</summary>
    public Panel starTrans { get; } = new("Star") { Size = (70, 70), Anchor = Left, Position = (30, 2) };

    /// <summary>Those of a level that is won. They are handed in, and seen here until its card comes.</summary>
    public int WonStars { get; set; }

    private int Earned => Data.LevelData.LevelProgressStar.Value + WonStars;

    public static WeekRankStarComp Create()
    {
        var counter = new WeekRankStarComp();
        _ = new Panel("Stars")
        {
            Picture = "ui/bar", Size = (128, 54),
            Children = [counter.starCount, counter.light, counter.starTrans],
            Components = [counter],
        };
        return counter;
    }

    /// <summary>A star of the running tournament on its way through the world.</summary>
    public static void LaunchStar(Node layer, Vec2 from, Vec2 to, float seconds, float startScale, float endScale)
    {
        var star = layer.Add(new Panel("Star")
        {
            Picture = TournamentAppearance.Current.Star, Size = (110, 110), Scale = (startScale, startScale),
            Components = [new RubyFly()],
        });
        star.WorldPosition = from;
        star.ScaleTo(endScale, seconds);
        star.RotateTo(-72, seconds);
        star.FollowPathInWorld([CUtils.GetMiddlePoint(from, to, 0.5f), to], seconds).Ease(Ease.QuadInOut);
        star.Get<RubyFly>()!.DelayDestroy(seconds);
    }

    /// <summary>Shows all that have landed.</summary>
    public void UpdateContent()
    {
        starTrans.Picture = TournamentAppearance.Current.Star;
        Node.Active = Data.WeekendRankData.IsDuringRank.Value;
        Show(Math.Max(Earned - flying, 0));
    }

    /// <summary>Lets new ones fly here, once the letters have landed.</summary>
    public void AddStar(Node cell, int star)
    {
        flying += star;
        StartCoroutine(FlyStar(star, cell.WorldPosition));
    }

    /// <summary>Counts down while they leave.</summary>
    public void PlayEndAni(float duration) => CountTo(0, duration);

    public void Show(int stars)
    {
        counting?.Kill();
        starCount.SetNumber(curStar = stars);
    }

    protected override void OnDisable() => flying = 0;

    private IEnumerator<Wait> FlyStar(int star, Vec2 from)
    {
        yield return Wait.Seconds(FlightDelay);
        for (var i = 0; i < star; i++)
        {
            LaunchStar(LevelMaster.instance.HighestUIGroup, from, starTrans.WorldPosition, WeekRankParam.AddStarFlyTime,
                WeekRankParam.AddStarStartScale, WeekRankParam.AddStarEndScale);
            yield return Wait.Seconds(WeekRankParam.AddStarFlyInterBaseTime);
        }
        yield return Wait.Seconds(WeekRankParam.AddStarFlyTime - WeekRankParam.AddStarFlyInterBaseTime);
        flying -= star;
        Sound.instance?.Play(Sound.Others.Butterfly_Catch, 1);
        CountTo(Math.Max(Earned - flying, 0), CountTime);
        light.Burst(14);
        starTrans.KillTweens();
        starTrans.Scale = Vec2.One;
        starTrans.PunchScale((0.35f, 0.35f), 0.5f, 3);
    }

    private void CountTo(int stars, float seconds)
    {
        counting?.Kill();
        counting = this.TweenValue(curStar, stars, seconds, value => starCount.SetNumber(curStar = (int)MathF.Round(value)));
    }
}
