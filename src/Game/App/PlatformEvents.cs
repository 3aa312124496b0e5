namespace Quillet.Game;

/// <summary>Events for views that cover the whole game for a while, such as an ad. The music pauses while such a view is open.</summary>
public static class PlatformEvents
{
    public static event Action? onViewDidAppearEvent;
    public static event Action? onViewDisAppearEvent;

    public static void RaiseViewDidAppear() => onViewDidAppearEvent?.Invoke();
    public static void RaiseViewDidDisappear() => onViewDisAppearEvent?.Invoke();
}
