namespace Quillet.Game;

/// <summary>Stops the animations of a letter when its cell begins the exit animation after a win.</summary>
public sealed class LetterText : Component
{
    protected override void OnCreate() =>
        EventDispatcher.AddEventListener(GlobalEvents.PassLevelItemShake, StopAnimations);

    private void StopAnimations() => Node.KillTweens();
}
