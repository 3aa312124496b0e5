namespace Quillet.Game;

/// <summary>A number that shows earned points: it rises from where they were earned and flies to the score.</summary>
public sealed partial class AddScoreSprite : Component
{
    /// <summary>Seconds for each of the first animation steps: the number appears, grows and rises.</summary>
    private const float StepDuration = 0.3f;

    private const float FlightDuration = 0.5f;
    private const float ShrinkDuration = 0.5f;

    /// <summary>Seconds after its arrival until the number is destroyed. It has faded out by then.</summary>
    private const float DestroyDelay = 0.5f;

    private readonly Label label = new("Score")
    {
        TextSize = 64, OutlineColor = Theme.Gold.Dark, OutlineWidth = 4, LowerColor = "#ffd76b",
    };
    private int points;

    /// <summary>The number's position at the end of the animation steps that were added so far.</summary>
    private Vec2 destination;

    public static AddScoreSprite Create()
    {
        var score = new AddScoreSprite();
        _ = new Node("AddScoreSprite") { Children = [score.label], Components = [score] };
        return score;
    }

    /// <summary>Shows the points for a combo of found words. They are added to the score when the number arrives there.</summary>
    /// <param name="swellRise">How far the number rises while it grows.</param>
    /// <param name="finalRise">How far it rises after that, before it flies to the target.</param>
    public void AddScoreFlyAnimation(int points, Node target, ScorePack scorePack, float finalRise, float swellRise)
    {
        var animation = Rise(points, start: Vec2.Zero, firstRise: 64, swellRise, finalRise);
        AppendFlight(animation, target.WorldPosition, FlightDuration, () => AddToScore(scorePack));
    }

    /// <summary>Shows the points for a bonus word. They are added to the score when the number arrives there.</summary>
    public void ExtraWordAddScoreFlyAnimation(int points, Node target, ScorePack scorePack)
    {
        var animation = Rise(points, start: (-120, 0), firstRise: -20, swellRise: -8, finalRise: -32);
        AppendFlight(animation, target.WorldPosition, FlightDuration, () => AddToScore(scorePack));
    }

    /// <summary>Shows the points for moves that the player didn't need in a butterfly level. The stored score already includes these points.</summary>
    /// <param name="end">Where the number flies to, in world units.</param>
    public void ButterflyFinishAddScoreFly(int points, Vec2 end, Action onArrived)
    {
        var animation = Appear(points, start: Node.Position, rise: -80, duration: 0.2f);
        animation.Append(MoveUp(-51.8f, StepDuration));
        AppendFlight(animation, end, StepDuration, () =>
        {
            onArrived();
            Vanish();
        });
    }

    /// <summary>Starts the animation: the number appears, grows and rises. The caller adds the flight. Negative values move the number down.</summary>
    private Sequence Rise(int newPoints, Vec2 start, float firstRise, float swellRise, float finalRise)
    {
        var animation = Appear(newPoints, start, firstRise, StepDuration);
        var swellStart = animation.TotalDuration;
        return animation
            .Insert(swellStart, Node.ScaleTo(1.1f, StepDuration))
            .Insert(swellStart, MoveUp(swellRise, StepDuration))
            .Append(MoveUp(finalRise, StepDuration));
    }

    private Sequence Appear(int newPoints, Vec2 start, float rise, float duration)
    {
        points = newPoints;
        label.Text = $"+{newPoints}";
        destination = start;
        Node.Active = true;
        Node.Position = start;
        Node.Scale = Vec2.Zero;
        label.Alpha = 0;
        return new Sequence(Node)
            .Insert(0, Node.ScaleTo(1, duration))
            .Insert(0, MoveUp(rise, duration))
            .Insert(0, label.FadeTo(1, duration));
    }

    private Tween MoveUp(float distance, float duration)
    {
        destination += (0, distance);
        return Node.MoveTo(destination, duration).Ease(Ease.Linear);
    }

    /// <summary>Adds the flight to the score. The number shrinks at the same time, and arrives when both have ended.</summary>
    private void AppendFlight(Sequence animation, Vec2 end, float duration, Action onArrived)
    {
        var start = animation.TotalDuration;
        animation
            .Insert(start, Node.ScaleTo(0.4f, ShrinkDuration))
            .Insert(start, Node.MoveInWorldTo(end, duration).Ease(Ease.QuadIn))
            .Append(onArrived);
    }

    private void AddToScore(ScorePack scorePack)
    {
        scorePack.PackScale();
        MidItemJudgment.Instance?.RemoveAddScoreSprite(this);
        Data.ScoreData.AddComboPoints(points);
        Vanish();
    }

    private void Vanish()
    {
        Sound.Instance?.Play(Sound.Others.ScoreGet, 1);
        label.FadeTo(0, 0.2f);
        After(DestroyDelay, Node.Destroy);
    }
}
