namespace Quillet.Game;

/// <summary>Displays two buttons alternately at the same place. The first one is visible at the start.</summary>
public sealed class RoadToButtonScripts : Component
{
    public required Node RoadToXButton1 { get; init; }
    public required Node RoadToXButton2 { get; init; }

    /// <summary>How long each button is visible, in seconds.</summary>
    public float waitTime { get; init; } = 0.5f;

    /// <summary>How long it takes to show or hide a button, in seconds.</summary>
    public float durationTime { get; init; } = 0.3f;

    protected override void OnStart() => Button1ScaleZero();

    public void Button1ScaleZero() => SwitchButtons(RoadToXButton1, RoadToXButton2, Button2ScaleZero);
    public void Button2ScaleZero() => SwitchButtons(RoadToXButton2, RoadToXButton1, Button1ScaleZero);

    private void SwitchButtons(Node visible, Node next, Action onSwitched) => new Sequence(this)
        .AppendInterval(waitTime)
        .Append(visible.ScaleTo((0, visible.Scale.Y), durationTime))
        .Append(next.ScaleTo((1, next.Scale.Y), durationTime))
        .Then(onSwitched);
}
