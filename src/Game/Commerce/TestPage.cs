namespace Quillet.Game;

/// <summary>Base class for test pages, which appear instead of a real ad or a real payment page. The back key closes them.</summary>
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
