namespace Quillet.Game;

/// <summary>Base class for pages that cover the game in place of another program's, such as a store or an ad. The back key closes them.</summary>
public abstract class TestPage : Component
{
    protected abstract void Cancel();

    protected override void OnStart()
    {
        DoubleClickGuard.Protect(Node);
        AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.Overlay, OnBackPressed);
    }

    protected override void OnDestroy() => AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.Overlay, OnBackPressed);

    private bool OnBackPressed()
    {
        Cancel();
        return true;
    }
}
