namespace Quillet.Game;

// The animation that a dialog plays.
public abstract partial class Dialog
{
    /// <summary>The name of the dialog's animation that is playing, or "Idle".</summary>
    public string info => animator is { IsPlaying: true } ? animator.CurrentClip : "Idle";
}
