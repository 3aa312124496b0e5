namespace Quillet.Game;

/// <summary>
/// Calls listeners when the back key (Escape) is pressed, until one of them returns true. Listeners with a higher priority are called first, and among
/// equal ones the latest.
/// </summary>
public sealed class KeyEventManager : Component
{
    /// <summary>The priorities of listeners, from the lowest to the highest.</summary>
    public enum Priority { Lower, Low, Normal, High, Higher, Dialog, Overlay }

    private readonly List<Func<bool>>[] listenersByPriority = [.. Enum.GetValues<Priority>().Select(static _ => new List<Func<bool>>())];
    private bool wasHeld;

    public void AddBackPressListener(Priority priority, Func<bool> listener) => listenersByPriority[(int)priority].Insert(0, listener);
    public void RemoveBackPressListener(Priority priority, Func<bool> listener) => listenersByPriority[(int)priority].Remove(listener);

    public void NotifyBackPressed()
    {
        for (var priority = Priority.Overlay; priority >= Priority.Lower; priority--)
        {
            // Copies the list, since a listener may add or remove others.
            foreach (var listener in listenersByPriority[(int)priority].ToArray())
                if (listener()) return;
        }
    }

    protected override void OnUpdate()
    {
        // A held key repeats its press event, which must count only once.
        if (Stage.Input.WasPressed(Key.Escape) && !wasHeld) NotifyBackPressed();
        wasHeld = Stage.Input.IsHeld(Key.Escape);
    }
}
