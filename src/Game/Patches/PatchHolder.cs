namespace Quillet.Game;

/// <summary>
/// Keeps a patch in force while the game runs. Once the game stands behind its first scene it strikes the patch from the file of
/// those that were tried; what still stands there at the next start isn't loaded again.
/// </summary>
/// <param name="tried">The file.</param>
public sealed class PatchHolder(MethodReplacements patch, string tried) : Component
{
    private const int FramesToStand = 60;
    /// <summary>Whoever closes the game so soon has only changed their mind.</summary>
    private const float LongestStart = 10;

    private int frames;
    private float time;
    private bool failed;

    public MethodReplacements Patch => patch;

    protected override void OnCreate() => Log.Written += Listen;

    protected override void OnUpdate()
    {
        if (frames == FramesToStand) return;
        // The privacy page can be read for as long as anybody likes.
        if (DialogController.instance?.current is null) time += Stage.Clock.Delta;
        if (Stage.Scenes.Active is not ("" or SceneNames.Init) && ++frames == FramesToStand) Clear();
    }

    protected override void OnQuit()
    {
        if (!failed && time < LongestStart) Clear();
    }

    protected override void OnDestroy()
    {
        Log.Written -= Listen;
        patch.Dispose();
    }

    private void Clear() => File.Delete(tried);

    /// <summary>What <see cref="StartNotice"/> shows, so that players may have closed the game for it.</summary>
    private void Listen(LogLevel level, string text, Exception? error) => failed |= error is not null;
}
