namespace Quillet.Game;

/// <summary>Told by whatever of the computer's own covers the game for a while.</summary>
public static class PlatformEvents
{
    public static event Action? onViewDidAppearEvent;
    public static event Action? onViewDisAppearEvent;

    public static void RaiseViewDidAppear() => onViewDidAppearEvent?.Invoke();
    public static void RaiseViewDidDisappear() => onViewDisAppearEvent?.Invoke();
}
