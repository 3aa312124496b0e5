namespace Quillet.Game;

/// <summary>A page of ours in place of another program's, over the whole game. The back key leaves it.</summary>
public abstract class TestPage : Component
{
    protected abstract void Leave();

    protected override void OnStart()
    {
        DoubleClickGuard.Protect(Node);
        AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.hppp, OnBackPressed);
    }

    protected override void OnDestroy() => AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.hppp, OnBackPressed);

    private bool OnBackPressed()
    {
        Leave();
        return true;
    }
}
