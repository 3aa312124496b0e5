/*
 * Adds a back key listener when the component starts and removes it on destruction.
 */
namespace Quillet.Game;

/// <summary>Blocks the back key while this component exists.</summary>
public sealed class InterceptKeyEvent : Component
{
    protected override void OnStart() =>
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.Overlay, OnBackPressed);

    /// <summary>
    /// The key manager may be null by now. Priority and method match the registration.
    /// </summary>
    protected override void OnDestroy() =>
        AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.Overlay, OnBackPressed);

    private bool OnBackPressed() => true;
}
