namespace Quillet.Game;

/// <summary>Two buttons take turns in one place: one folds away, the other unfolds. The first one shows at the start.</summary>
public sealed class RoadToButtonScripts : Component
{
    public required Node RoadToXButton1 { get; init; }
    public required Node RoadToXButton2 { get; init; }
    /// <summary>How long each is seen.</summary>
    public float waitTime { get; init; } = 0.5f;
    /// <summary>How long one takes to fold or unfold.</summary>
    public float durationTime { get; init; } = 0.3f;

    protected override void OnStart() => Button1ScaleZero();

    public void Button1ScaleZero() => TakeTurns(RoadToXButton1, RoadToXButton2, Button2ScaleZero);
    public void Button2ScaleZero() => TakeTurns(RoadToXButton2, RoadToXButton1, Button1ScaleZero);

    private void TakeTurns(Node seen, Node next, Action then) => new Sequence(this)
        .AppendInterval(waitTime)
        .Append(seen.ScaleTo((0, seen.Scale.Y), durationTime))
        .Append(next.ScaleTo((1, next.Scale.Y), durationTime))
        .Then(then);
}
