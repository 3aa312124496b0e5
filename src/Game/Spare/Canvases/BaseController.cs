namespace Quillet.Game;

/// <summary>The base of what controls one <see cref="MyCanvas"/>: it plays its music, and keeps what the player has when the window goes.</summary>
public class BaseController : Component
{
    public Music.Type music { get; init; }

    public virtual void ReActive() { }
    public virtual void CloseNeedDo() { }

    protected override void OnCreate() => CPlayerPrefs.useRijndael(true);

    protected override void OnStart()
    {
        CPlayerPrefs.Save();
        Music.instance?.Play(music);
    }

    protected override void OnPause(bool paused) => CPlayerPrefs.Save();
}
