namespace Quillet.Game;

/// <summary>Keeps a cell's letter still when the cell leaves after the win.</summary>
public sealed class LetterText : Component
{
    protected override void OnCreate() => EventDispatcher.AddEventListener(GlobalEvents.PassLevelItemShake, Rest);

    private void Rest() => Node.KillTweens();
}
