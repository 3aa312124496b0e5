namespace Quillet.Game;

/// <summary>The panel with the points of the level in play. It slides in when the player earns points, counts them up, and slides out again.</summary>
public sealed class ScoreComp : Component
{
    private const float HiddenX = 400;
    private const float SlideDuration = 0.5f, CountDuration = 0.5f, HoldDuration = 0.6f;

    /// <summary>The number that the panel shows, and the number up to which it counts.</summary>
    private int OldScore, NewScore;

    private bool isShowing, ignoreQuit;
    private Tween? slideTween, countTween;

    public required Label ScoreText { get; init; }
    public required ScorePack scorePack { get; init; }

    /// <summary>The world position of the star once the panel has slid in.</summary>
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
                new Panel("ScorePack") { Picture = "ui/icon-glowing-star", Size = (64, 64), Anchor = Anchor.Left, X = 30, Components = [pack] },
            ],
        }.AddComponent(panel);
    }

    /// <summary>Called at the start of each level.</summary>
    public void Reset()
    {
        ignoreQuit = false;
        OldScore = Score.PlayerScore;
    }

    public void OnPlayerScoreChanged() => CountTo(Score.PlayerScore);

    public void CountTo(int score)
    {
        NewScore = score;
        if (isShowing) CountUp();
        else if (NewScore == 0) ScoreText.Text = "0";
        else
        {
            isShowing = true;
            ScoreText.SetNumber(OldScore);
            CallScoreCompInstant();
            slideTween!.Then(CountUp);
        }
    }

    public void CountUp()
    {
        scorePack.PackScale();
        countTween?.Kill();
        ScoreText.Color = "#fbdb30";
        countTween = new Sequence(this)
            .Append(this.TweenValue(OldScore, NewScore, CountDuration, ShowCount))
            .Append(() => ScoreText.Color = Color.White)
            .AppendInterval(HoldDuration)
            .Then(HideWhenFinished);
    }

    public void CallScoreCompInstant() => Slide(0);

    /// <summary>Slides the panel in, above all other layers, and keeps it visible until the next level.</summary>
    public void ShowUntilNextLevel(Action? finishCallback)
    {
        isShowing = true;
        ignoreQuit = true;
        LevelMaster.instance.JoinHighestUIGroup(Node.Parent!);
        Slide(0).Then(() => finishCallback?.Invoke());
    }

    /// <summary>Whether no more points are flying to the panel.</summary>
    public bool HaveAllPointsArrived() => MidItemJudgment.instance is not { activeAddScoreSprite.Count: > 0 };

    public void HideWhenFinished()
    {
        if (ignoreQuit || !HaveAllPointsArrived()) return;
        isShowing = false;
        Slide(HiddenX).Then(() => Node.Alpha = 0);
    }

    protected override void OnCreate()
    {
        OldScore = Score.PlayerScore;
        Node.X = HiddenX;
        Node.Alpha = 0;
    }

    private void ShowCount(float value)
    {
        OldScore = (int)MathF.Round(value);
        ScoreText.SetNumber(OldScore);
    }

    private Tween Slide(float x)
    {
        slideTween?.Kill();
        Node.Alpha = 1;
        slideTween = Node.MoveXTo(x, SlideDuration);
        return slideTween;
    }
}
