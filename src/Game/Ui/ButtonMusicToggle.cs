namespace Quillet.Game;

/// <summary>Switches the music on and off.</summary>
public sealed class ButtonMusicToggle : Toggle
{
    public ButtonMusicToggle() => Changed = static on => Music.instance?.SetEnabled(on, updateMusic: true);

    protected override void OnAlive(bool alive)
    {
        base.OnAlive(alive);
        if (alive) Show(Music.instance?.IsEnabled() ?? true);
    }
}
