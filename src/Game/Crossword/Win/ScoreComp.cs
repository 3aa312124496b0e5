namespace Quillet.Game;

/// <summary>The points of the level in play. The panel looks in when some are earned, and leaves again.</summary>
public sealed class ScoreComp : Component
{
    private const float Outside = 400, SlideTime = 0.5f, CountTime = 0.5f, Stay = 0.6f;

    /// <summary>What is shown, and what it counts up to. The puzzle of the day pays its points out before that is done.</summary>
    private int OldScore, NewScore;
    private bool isShowing, ignoreQuit;
    private Tween? slide, count;

    public required Label scoreText { get; init; }
    public required ScorePack scorePack { get; init; }

    /// <summary>In the world, when the panel has come in.</summary>
    public Vec2 StarPosition => Node.Parent!.ToWorld(scorePack.Node.LocalPosition);

    private static ScoreData Score => Data.ScoreData;

    public static ScoreComp Create()
    {
        var text = new Label("Score") { TextSize = 34, X = 20 };
        var pack = new ScorePack();
        var panel = new ScoreComp { scoreText = text, scorePack = pack };
        return new Panel("ScoreComp")
        {
            Picture = "ui/bar", Size = (132, 60),
            Children = [
                text,
                new Panel("ScorePack") { Picture = "ui/icon-glowing-star", Size = (64, 64), Anchor = Anchor.Left, X = 30, Components = [pack] },
            ],
        }.AddComponent(panel);
    }

    /// <summary>At the start of each level.</summary>
    public void Reset()
    {
        ignoreQuit = false;
        OldScore = Score.PlayerScore;
    }

    public void OnPlayerScoreChanged() => CountTo(Score.PlayerScore);

    public void CountTo(int score)
    {
        NewScore = score;
        if (isShowing) AddScoreAnimation();
        else if (NewScore == 0) scoreText.Text = "0";
        else
        {
            isShowing = true;
            scoreText.SetNumber(OldScore);
            CallScoreCompInstant();
            slide!.Then(AddScoreAnimation);
        }
    }

    public void AddScoreAnimation()
    {
        scorePack.PackScale();
        count?.Kill();
        scoreText.Color = "#fbdb30";
        count = new Sequence(this)
            .Append(this.TweenValue(OldScore, NewScore, CountTime, value => scoreText.SetNumber(OldScore = (int)MathF.Round(value))))
            .Append(() => scoreText.Color = Color.White)
            .AppendInterval(Stay)
            .Then(FinishAddScoreAnimation);
    }

    public void CallScoreCompInstant() => Slide(0);

    /// <summary>Brings the panel to the front and keeps it there.</summary>
    public void CallScoreCompOut(Action? finishCallback)
    {
        (isShowing, ignoreQuit) = (true, true);
        LevelMaster.instance.JoinHighestUIGroup(Node.Parent!);
        Slide(0).Then(() => finishCallback?.Invoke());
    }

    /// <summary>Whether no points are on their way any more.</summary>
    public bool CheckIfFinish() => MidItemJudgment.instance is not { activeAddScoreSprite.Count: > 0 };

    public void FinishAddScoreAnimation()
    {
        if (ignoreQuit || !CheckIfFinish()) return;
        isShowing = false;
        Slide(Outside).Then(() => Node.Alpha = 0);
    }

    protected override void OnCreate()
    {
        OldScore = Score.PlayerScore;
        (Node.X, Node.Alpha) = (Outside, 0);
    }

    private Tween Slide(float x)
    {
        slide?.Kill();
        Node.Alpha = 1;
        return slide = Node.MoveXTo(x, SlideTime);
    }
}
