/*
 * Passes changes to Music, and on activation takes the state back from it, or shows on if Music is
 * null.
 */
namespace Quillet.Game;

/// <summary>Switches the music on and off.</summary>
public sealed class ButtonMusicToggle : Toggle
{
    public ButtonMusicToggle() => Changed = static on => Music.Instance?.SetEnabled(on, updateMusic: true);

    protected override void OnActiveChanged(bool isActive)
    {
        base.OnActiveChanged(isActive);
        if (isActive) SetWithoutNotify(Music.Instance?.IsEnabled() ?? true);
    }
}
