namespace Quillet.Game;

/// <summary>Switches the sounds on and off.</summary>
public sealed class ButtonSoundToggle : Toggle
{
    public ButtonSoundToggle() => Changed = static on => Sound.instance?.SetEnabled(on);

    protected override void OnAlive(bool alive)
    {
        base.OnAlive(alive);
        if (alive) Show(Sound.instance?.IsEnabled() ?? true);
    }
}
