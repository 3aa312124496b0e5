namespace Quillet.Tests;

/// <summary>A test that starts the whole game. What the game reports as a fault fails it, also in a release build.</summary>
public abstract class GameTest : StageTest
{
    protected GameTest() => Game.KeelLog.Log.Faulted += OnFault;

    /// <summary>Plays the start through to the first scene that is played in.</summary>
    protected static void Start(float longest = 10)
    {
        Boot.Start();
        for (var left = longest; left > 0 && Stage.Scenes.Active != SceneNames.Play; left -= FrameTime) Step();
        Assert.Equal(SceneNames.Play, Stage.Scenes.Active);
    }

    public override void Dispose()
    {
        base.Dispose();
        Game.KeelLog.Log.Faulted -= OnFault;
        GC.SuppressFinalize(this);
    }

    private void OnFault(string text, Exception? error)
    {
        lock (Errors) Errors.Add(text);
    }
}
