namespace Quillet.Game;

/// <summary>Switches the music on and off.</summary>
public sealed class ButtonMusicToggle : Toggle
{
    public ButtonMusicToggle() => Changed = static on => Music.instance?.SetEnabled(on, updateMusic: true);

    protected override void OnActiveChanged(bool alive)
    {
        base.OnActiveChanged(alive);
        if (alive) SetWithoutNotify(Music.instance?.IsEnabled() ?? true);
    }
}
