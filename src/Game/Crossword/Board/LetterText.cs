namespace Quillet.Game;

/// <summary>Stops the letter's own animations when its cell begins the exit animation after a win.</summary>
public sealed class LetterText : Component
{
    protected override void OnCreate() => EventDispatcher.AddEventListener(GlobalEvents.PassLevelItemShake, StopAnimations);

    private void StopAnimations() => Node.KillTweens();
}
