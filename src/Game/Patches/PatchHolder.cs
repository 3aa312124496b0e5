namespace Quillet.Game;

/// <summary>
/// Keeps a patch active while the game runs. When the game has started successfully, it deletes the file that marks the patch as being tried.
/// A patch whose file still exists at the next start isn't loaded again.
/// </summary>
/// <param name="startingPatchPath">The path of that file.</param>
public sealed class PatchHolder(MethodReplacements patch, string startingPatchPath) : Component
{
    /// <summary>The game has started successfully after so many frames outside the initial scene.</summary>
    private const int RequiredFrames = 60;

    /// <summary>In seconds. If the player closes the game earlier, that doesn't mean that the patch prevents the game from starting.</summary>
    private const float MinStartDuration = 10;

    private int playedFrames;

    /// <summary>The time since the start without the time in dialogs.</summary>
    private float startDuration;

    private bool hasLoggedException;

    public MethodReplacements Patch => patch;

    protected override void OnCreate() => Log.Written += OnLog;

    protected override void OnUpdate()
    {
        if (playedFrames == RequiredFrames) return;
        // The player may take any time to read the privacy policy.
        if (DialogController.Instance?.Current is null) startDuration += Stage.Clock.Delta;
        if (Stage.Scenes.Active is "" or SceneNames.Init) return;
        playedFrames++;
        if (playedFrames == RequiredFrames) MarkAsWorking();
    }

    protected override void OnQuit()
    {
        if (!hasLoggedException && startDuration < MinStartDuration) MarkAsWorking();
    }

    protected override void OnDestroy()
    {
        Log.Written -= OnLog;
        patch.Dispose();
    }

    private void MarkAsWorking() => File.Delete(startingPatchPath);

    /// <summary>Remembers exceptions. <see cref="StartNotice"/> shows them, so they may be the reason why the player closes the game.</summary>
    private void OnLog(LogLevel level, string text, Exception? error) => hasLoggedException |= error is not null;
}
