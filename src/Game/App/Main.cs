namespace Quillet.Game;

/// <summary>The first scene's screen, which shows that the game is loading and goes on when the managers are there.</summary>
public sealed class Main : Component
{
    protected override void OnCreate() => EventDispatcher.AddEventListener(GlobalEvents.DataManagerInitFinish, StartLoading);
    protected override void OnDestroy() => EventDispatcher.RemoveEventListener(GlobalEvents.DataManagerInitFinish, StartLoading);

    private void StartLoading() => CUtils.Go(0);
}
