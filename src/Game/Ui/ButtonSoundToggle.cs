namespace Quillet.Game;

/// <summary>Switches the sounds on and off. Its click is the first that is heard again.</summary>
public sealed class ButtonSoundToggle : Toggle
{
    public ButtonSoundToggle()
    {
        Sound = "";
        Changed = static on =>
        {
            Game.Sound.instance?.SetEnabled(on);
            Game.Sound.instance?.PlayButton(Game.Sound.Button.Default);
        };
    }

    protected override void OnAlive(bool alive)
    {
        base.OnAlive(alive);
        if (alive) Show(Game.Sound.instance?.IsEnabled() ?? true);
    }
}
