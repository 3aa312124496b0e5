namespace Quillet.Game;

/// <summary>Displays two buttons alternately at the same place. The first one is visible at the start.</summary>
public sealed class RoadToButtonScripts : Component
{
    public required Node RoadToXButton1 { get; init; }
    public required Node RoadToXButton2 { get; init; }

    /// <summary>How long each button is visible, in seconds.</summary>
    public float VisibleDuration { get; init; } = 0.5f;

    /// <summary>How long it takes to show or hide a button, in seconds.</summary>
    public float SwitchDuration { get; init; } = 0.3f;

    protected override void OnStart() => ShowSecondButton();

    public void ShowSecondButton() => SwitchButtons(RoadToXButton1, RoadToXButton2, ShowFirstButton);
    public void ShowFirstButton() => SwitchButtons(RoadToXButton2, RoadToXButton1, ShowSecondButton);

    private void SwitchButtons(Node visible, Node next, Action onSwitched) => new Sequence(this)
        .AppendInterval(VisibleDuration)
        .Append(visible.ScaleTo((0, visible.Scale.Y), SwitchDuration))
        .Append(next.ScaleTo((1, next.Scale.Y), SwitchDuration))
        .Then(onSwitched);
}
