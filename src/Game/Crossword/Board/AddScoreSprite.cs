namespace Quillet.Game;

/// <summary>Points that rise from where they were earned, fly to the score and are added there.</summary>
public sealed class AddScoreSprite : Component
{
    private const float Step = 0.3f, FlightTime = 0.5f;

    private Vec2 place;

    public required Label scoreSprite { get; init; }
    public int Value { get; private set; }

    public static AddScoreSprite Create()
    {
        var number = new Label("Score") { TextSize = 64, Outline = Theme.Gold.Dark, OutlineWidth = 4, LowerColor = "#ffd76b" };
        var score = new AddScoreSprite { scoreSprite = number };
        _ = new Node("AddScoreSprite") { Children = [number], Components = [score] };
        return score;
    }

    public void SetValue(int value)
    {
        Value = value;
        scoreSprite.Text = $"+{value}";
    }

    /// <summary>For found words: up, then away.</summary>
    public void AddScoreFlyAnimation(int score, Node scoreFlowerTrans, ScorePack scorePack, float YCoreDistance, float YStartDistance) =>
        Land(Leave(Rise(Appear(score, Vec2.Zero, 64, Step), 1.1f, YStartDistance), YCoreDistance), scoreFlowerTrans, FlightTime, scorePack);

    /// <summary>For bonus words: down from their counter, then away.</summary>
    public void ExtraWordAddScoreFlyAnimation(int score, Node scoreFlowerTrans, ScorePack scorePack) =>
        Land(Leave(Rise(Appear(score, (-120, 0), -20, Step), 1.1f, -8), -32), scoreFlowerTrans, FlightTime, scorePack);

    /// <summary>For what was left when the level ended, and is in the sum already. It starts where it was put.</summary>
    public void ButterflyFinishAddScoreFly(int score, Vec2 end, Action arrive) =>
        Fly(Leave(Appear(score, Node.Position, -80, 0.2f), -51.8f), end, Step, () =>
        {
            arrive();
            Vanish();
        });

    /// <summary>The three points of a daily puzzle. They only show; its bar counts by itself.</summary>
    public void ShowComboNum(DailyProgressBar dailyProgressBar) => After(0.2f, () =>
        Fly(Leave(Rise(Appear(3, (-312, 0), 64, Step), 1.1f, 12.8f), 51.2f), dailyProgressBar.scoreFlowerTrans.WorldPosition, FlightTime, () =>
        {
            dailyProgressBar.scorePack.PackScale();
            DestroySelf();
        }));

    public Label GetImage() => scoreSprite;

    public void DestroySelf() => After(0.5f, Node.Destroy);

    private Sequence Appear(int score, Vec2 from, float up, float time)
    {
        SetValue(score);
        Node.Active = true;
        (Node.Position, Node.Scale, scoreSprite.Alpha) = (place = from, Vec2.Zero, 0);
        return new Sequence(Node).Insert(0, Node.ScaleTo(1, time)).Insert(0, Move(up, time)).Insert(0, scoreSprite.FadeTo(1, time));
    }

    private Sequence Rise(Sequence way, float scale, float up)
    {
        var at = way.TotalDuration;
        return way.Insert(at, Node.ScaleTo(scale, Step)).Insert(at, Move(up, Step));
    }

    private Sequence Leave(Sequence way, float up) => way.Append(Move(up, Step));

    private void Land(Sequence way, Node target, float time, ScorePack scorePack) => Fly(way, target.WorldPosition, time, () => Arrive(scorePack));

    private void Fly(Sequence way, Vec2 end, float time, Action arrive)
    {
        var at = way.TotalDuration;
        way.Insert(at, Node.ScaleTo(0.4f, FlightTime)).Insert(at, Node.MoveInWorldTo(end, time).Ease(Ease.QuadIn));
        way.Append(arrive);
    }

    private void Arrive(ScorePack scorePack)
    {
        scorePack.PackScale();
        MidItemJudgment.instance?.RemoveAddScoreSprite(this);
        Data.ScoreData.comboword(Value);
        Vanish();
    }

    private void Vanish()
    {
        Sound.instance?.Play(Sound.Others.ScoreGet, 1);
        scoreSprite.FadeTo(0, 0.2f);
        DestroySelf();
    }

    private Tween Move(float up, float time) => Node.MoveTo(place += (0, up), time).Ease(Ease.Linear);
}
