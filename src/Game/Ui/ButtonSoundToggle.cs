/*
 * Passes each change to the sound system and reads its state back on activation.
 */
namespace Quillet.Game;

/// <summary>Switches the sounds on and off.</summary>
public sealed class ButtonSoundToggle : Toggle
{
    public ButtonSoundToggle() => Changed = static on => Sound.Instance?.SetEnabled(on);

    protected override void OnActiveChanged(bool isActive)
    {
        base.OnActiveChanged(isActive);
        // Shows "on" while there is no Sound instance.
        if (isActive) SetWithoutNotify(Sound.Instance?.IsEnabled() ?? true);
    }
}
