namespace Quillet.Game;

/// <summary>The base of controllers for a <see cref="MyCanvas"/>. It plays the canvas's music, and saves the preferences when the game is paused.</summary>
public class BaseController : Component
{
    public Music.Type music { get; init; }

    public virtual void ReActive() { }
    public virtual void CloseNeedDo() { }

    protected override void OnCreate() => CPlayerPrefs.useRijndael(true);

    protected override void OnStart()
    {
        CPlayerPrefs.Save();
        Music.Instance?.Play(music);
    }

    protected override void OnPause(bool paused) => CPlayerPrefs.Save();
}
