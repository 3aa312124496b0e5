namespace Quillet.Game;

/// <summary>The base of controllers for a <see cref="MyCanvas"/>. It plays the canvas's music, and saves the preferences when the game is paused.</summary>
public class BaseController : Component
{
    public Music.Type BackgroundMusic { get; init; }

    /// <summary>Called when the canvas is shown.</summary>
    public virtual void ReActive() { }

    /// <summary>Called when the canvas is hidden.</summary>
    public virtual void CloseNeedDo() { }

    protected override void OnCreate() => CPlayerPrefs.useRijndael(true);

    protected override void OnStart()
    {
        CPlayerPrefs.Save();
        Music.Instance?.Play(BackgroundMusic);
    }

    protected override void OnPause(bool paused) => CPlayerPrefs.Save();
}
