namespace Quillet.Game;

/// <summary>The first scene's screen, which shows that the game is loading and goes on when the managers are there.</summary>
/// <param name="testLevel">Opened in place of the player's own level.</param>
public sealed class Main(string? testLevel) : Component
{
    protected override void OnCreate() => EventDispatcher.AddEventListener(GlobalEvents.DataManagerInitFinish, StartLoading);
    protected override void OnDestroy() => EventDispatcher.RemoveEventListener(GlobalEvents.DataManagerInitFinish, StartLoading);

    private void StartLoading()
    {
        if (testLevel is null) CUtils.Go(0);
        else TestLevel.Open(testLevel);
    }
}
