namespace Quillet.Game;

/// <summary>
/// Keeps a patch active while the game runs. Once the game has started successfully, this removes the patch's mark, see <see cref="StoredPatch"/>. If the
/// mark remains, the patch isn't applied at the next start.
/// </summary>
public sealed class PatchHolder(MethodReplacements patch) : Component
{
    /// <summary>The game counts as started after this number of frames outside the first scene.</summary>
    private const int RequiredFrames = 60;

    /// <summary>
    /// If the player closes the game sooner than this, and no exception was logged, the patch doesn't count as broken. The player may just have changed
    /// their mind.
    /// </summary>
    private const float MinStartSeconds = 10;

    private int playedFrames;

    /// <summary>The time since the game was started. Time in which a dialog is open doesn't count.</summary>
    private float secondsSinceStart;

    private bool hasLoggedException;

    public MethodReplacements Patch => patch;

    protected override void OnCreate() => Log.Written += OnLog;

    protected override void OnUpdate()
    {
        if (playedFrames == RequiredFrames) return;
        // Don't count the time in which a dialog is open, because the player may be reading the privacy policy.
        if (DialogController.Instance?.Current is null) secondsSinceStart += Stage.Clock.Delta;
        if (Stage.Scenes.Active is "" or SceneNames.Init) return;
        playedFrames++;
        if (playedFrames == RequiredFrames) StoredPatch.RemoveMark();
    }

    protected override void OnQuit()
    {
        if (!hasLoggedException && secondsSinceStart < MinStartSeconds) StoredPatch.RemoveMark();
    }

    protected override void OnDestroy()
    {
        Log.Written -= OnLog;
        patch.Dispose();
    }

    /// <summary>Remembers whether an exception was logged. The player sees a message about it, and may close the game for that reason.</summary>
    private void OnLog(LogLevel level, string text, Exception? error) => hasLoggedException |= error is not null;
}
