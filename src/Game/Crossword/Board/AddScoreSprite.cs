namespace Quillet.Game;

/// <summary>A number that shows earned points: it rises from where they were earned and flies to the score.</summary>
public sealed class AddScoreSprite : Component
{
    /// <summary>Duration of one part of the animation before the flight.</summary>
    private const float StepDuration = 0.3f;

    private const float FlightDuration = 0.5f;

    /// <summary>The position at the end of the movements that were added so far.</summary>
    private Vec2 destination;

    public required Label PointsLabel { get; init; }
    public int Value { get; private set; }

    public static AddScoreSprite Create()
    {
        var number = new Label("Score") { TextSize = 64, OutlineColor = Theme.Gold.Dark, OutlineWidth = 4, LowerColor = "#ffd76b" };
        var score = new AddScoreSprite { PointsLabel = number };
        _ = new Node("AddScoreSprite") { Children = [number], Components = [score] };
        return score;
    }

    public void SetValue(int value)
    {
        Value = value;
        PointsLabel.Text = $"+{value}";
    }

    /// <summary>Shows the points for a combo of found words, and adds them to the score on arrival.</summary>
    public void AddScoreFlyAnimation(int score, Node scoreFlowerTrans, ScorePack scorePack, float YCoreDistance, float YStartDistance)
    {
        var animation = Appear(score, start: Vec2.Zero, rise: 64, StepDuration);
        AppendSwell(animation, rise: YStartDistance);
        animation.Append(MoveUp(YCoreDistance, StepDuration));
        AppendFlight(animation, scoreFlowerTrans.WorldPosition, FlightDuration, () => AddToScore(scorePack));
    }

    /// <summary>Shows the points for a bonus word, and adds them to the score on arrival. The number first sinks below the bonus counter.</summary>
    public void ExtraWordAddScoreFlyAnimation(int score, Node scoreFlowerTrans, ScorePack scorePack)
    {
        var animation = Appear(score, start: (-120, 0), rise: -20, StepDuration);
        AppendSwell(animation, rise: -8);
        animation.Append(MoveUp(-32, StepDuration));
        AppendFlight(animation, scoreFlowerTrans.WorldPosition, FlightDuration, () => AddToScore(scorePack));
    }

    /// <summary>
    /// Shows points for the moves that were left at the end of a garden level. The number starts at the node's present position. The stored score
    /// already includes these points.
    /// </summary>
    /// <param name="end">In world units.</param>
    public void ButterflyFinishAddScoreFly(int score, Vec2 end, Action arrive)
    {
        var animation = Appear(score, start: Node.Position, rise: -80, duration: 0.2f);
        animation.Append(MoveUp(-51.8f, StepDuration));
        AppendFlight(animation, end, StepDuration, () =>
        {
            arrive();
            Vanish();
        });
    }

    /// <summary>Shows the three points for a star of the daily puzzle. The progress bar of the puzzle adds the points itself.</summary>
    public void FlyToDailyProgress(DailyProgressBar dailyProgressBar) => After(0.2f, () =>
    {
        var animation = Appear(score: 3, start: (-312, 0), rise: 64, StepDuration);
        AppendSwell(animation, rise: 12.8f);
        animation.Append(MoveUp(51.2f, StepDuration));
        AppendFlight(animation, dailyProgressBar.scoreFlowerTrans.WorldPosition, FlightDuration, () =>
        {
            dailyProgressBar.scorePack.PackScale();
            DestroyLater();
        });
    });

    public Label GetLabel() => PointsLabel;

    public void DestroyLater() => After(0.5f, Node.Destroy);

    private Sequence Appear(int score, Vec2 start, float rise, float duration)
    {
        SetValue(score);
        destination = start;
        Node.Active = true;
        Node.Position = start;
        Node.Scale = Vec2.Zero;
        PointsLabel.Alpha = 0;
        return new Sequence(Node)
            .Insert(0, Node.ScaleTo(1, duration))
            .Insert(0, MoveUp(rise, duration))
            .Insert(0, PointsLabel.FadeTo(1, duration));
    }

    private void AppendSwell(Sequence animation, float rise)
    {
        var start = animation.TotalDuration;
        animation.Insert(start, Node.ScaleTo(1.1f, StepDuration)).Insert(start, MoveUp(rise, StepDuration));
    }

    private void AppendFlight(Sequence animation, Vec2 end, float duration, Action arrive)
    {
        var start = animation.TotalDuration;
        animation.Insert(start, Node.ScaleTo(0.4f, FlightDuration)).Insert(start, Node.MoveInWorldTo(end, duration).Ease(Ease.QuadIn));
        animation.Append(arrive);
    }

    private void AddToScore(ScorePack scorePack)
    {
        scorePack.PackScale();
        MidItemJudgment.instance?.RemoveAddScoreSprite(this);
        Data.ScoreData.comboword(Value);
        Vanish();
    }

    private void Vanish()
    {
        Sound.instance?.Play(Sound.Others.ScoreGet, 1);
        PointsLabel.FadeTo(0, 0.2f);
        DestroyLater();
    }

    private Tween MoveUp(float distance, float duration)
    {
        destination += (0, distance);
        return Node.MoveTo(destination, duration).Ease(Ease.Linear);
    }
}
