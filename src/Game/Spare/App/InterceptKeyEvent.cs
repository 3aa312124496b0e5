namespace Quillet.Game;

/// <summary>Blocks the back key while this component exists.</summary>
public sealed class InterceptKeyEvent : Component
{
    protected override void OnStart() =>
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.hppp, OnBackPressed);

    protected override void OnDestroy() =>
        AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.hppp, OnBackPressed);

    private bool OnBackPressed() => true;
}
