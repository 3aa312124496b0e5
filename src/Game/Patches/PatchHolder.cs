namespace Quillet.Game;

/// <summary>
/// Keeps a patch active while the game runs. When the game has started successfully, it deletes the file that marks the patch as being tried.
/// A patch whose file still exists at the next start isn't loaded again.
/// </summary>
/// <param name="startingPatchPath">The path of the file that marks the patch.</param>
public sealed class PatchHolder(MethodReplacements patch, string startingPatchPath) : Component
{
    /// <summary>After this many frames outside the initial scene, the game has started successfully.</summary>
    private const int RequiredFrames = 60;

    /// <summary>If the player closes the game within this time, they may just have changed their mind. The patch isn't blamed for that.</summary>
    private const float MinStartSeconds = 10;

    private int playedFrames;

    /// <summary>Doesn't include the time in which a dialog is open.</summary>
    private float secondsSinceStart;

    private bool hasLoggedException;

    public MethodReplacements Patch => patch;

    protected override void OnCreate() => Log.Written += OnLog;

    protected override void OnUpdate()
    {
        if (playedFrames == RequiredFrames) return;
        // The player may take any time to read the privacy policy.
        if (DialogController.Instance?.Current is null) secondsSinceStart += Stage.Clock.Delta;
        if (Stage.Scenes.Active is "" or SceneNames.Init) return;
        playedFrames++;
        if (playedFrames == RequiredFrames) MarkAsWorking();
    }

    protected override void OnQuit()
    {
        if (!hasLoggedException && secondsSinceStart < MinStartSeconds) MarkAsWorking();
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
