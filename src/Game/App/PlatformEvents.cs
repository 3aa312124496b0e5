namespace Quillet.Game;

/// <summary>Told by whatever of the computer's own covers the game for a while.</summary>
public static class PlatformEvents
{
    public static event Action? onViewDidAppearEvent;
    public static event Action? onViewDisAppearEvent;

    public static void ViewDidAppear() => onViewDidAppearEvent?.Invoke();
    public static void ViewDisAppear() => onViewDisAppearEvent?.Invoke();
}
