namespace Quillet.Game;

/// <summary>The panel with the points of the current level. It slides in when the player earns points, counts them up, and slides out again.</summary>
public sealed class ScoreComp : Component
{
    private const float HiddenX = 400;
    private const float SlideDuration = 0.5f;
    private const float CountDuration = 0.5f;
    private const float HoldDuration = 0.6f;

    private int shownScore;

    /// <summary>
    /// The score up to which the panel counts. Stored here, because the daily puzzle pays out the player's score before the panel has finished
    /// counting.
    /// </summary>
    private int targetScore;

    private bool isShowing;
    private Tween? slideTween;
    private Tween? countTween;

    public required Label ScoreText { get; init; }
    public required ScorePack scorePack { get; init; }

    /// <summary>The star's position when the panel is visible, in world units.</summary>
    public Vec2 StarPosition => Node.Parent!.ToWorld(scorePack.Node.LocalPosition);

    private static ScoreData Score => Data.ScoreData;

    public static ScoreComp Create()
    {
        var text = new Label("Score") { TextSize = 34, X = 20 };
        var pack = new ScorePack();
        var panel = new ScoreComp { ScoreText = text, scorePack = pack };
        return new Panel("ScoreComp")
        {
            Picture = "ui/bar", Size = (132, 60),
            Children = [
                text,
                new Panel("ScorePack")
                {
                    Picture = "ui/icon-glowing-star", Size = (64, 64), Anchor = Anchor.Left, X = 30, Components = [pack],
                },
            ],
        }.AddComponent(panel);
    }

    /// <summary>Called at the start of each level.</summary>
    public void Reset() => shownScore = Score.PlayerScore;

    public void OnPlayerScoreChanged() => CountTo(Score.PlayerScore);

    /// <summary>Counts up to this score. If the panel is hidden, it slides in first.</summary>
    public void CountTo(int score)
    {
        targetScore = score;
        if (isShowing) CountUp();
        else if (targetScore == 0) ScoreText.Text = "0";
        else
        {
            isShowing = true;
            ScoreText.SetNumber(shownScore);
            Slide(0).Then(CountUp);
        }
    }

    /// <summary>Slides the panel in, even if there are no new points.</summary>
    public void CallScoreCompInstant() => Slide(0);

    private void CountUp()
    {
        scorePack.PackScale();
        countTween?.Kill();
        ScoreText.Color = "#fbdb30";
        countTween = new Sequence(this)
            .Append(this.TweenValue(shownScore, targetScore, CountDuration, ShowCount))
            .Append(() => ScoreText.Color = Color.White)
            .AppendInterval(HoldDuration)
            .Then(SlideOut);
    }

    /// <summary>Slides the panel out, unless more points are flying to it.</summary>
    private void SlideOut()
    {
        if (MidItemJudgment.Instance is { activeAddScoreSprite.Count: > 0 }) return;
        isShowing = false;
        Slide(HiddenX).Then(() => Node.Alpha = 0);
    }

    protected override void OnCreate()
    {
        shownScore = Score.PlayerScore;
        Node.X = HiddenX;
        Node.Alpha = 0;
    }

    private void ShowCount(float value)
    {
        shownScore = (int)MathF.Round(value);
        ScoreText.SetNumber(shownScore);
    }

    private Tween Slide(float x)
    {
        slideTween?.Kill();
        Node.Alpha = 1;
        slideTween = Node.MoveXTo(x, SlideDuration);
        return slideTween;
    }
}
