namespace Quillet.Game;

/// <summary>
/// Calls listeners when the player presses the back key (Escape), until one of them returns true. Listeners with a higher priority are called first;
/// among equal ones, the latest.
/// </summary>
public sealed class KeyEventManager : Component
{
    /// <summary>The priorities of listeners for the back key, from the lowest to the highest.</summary>
    public enum Priority { Lower, Low, Normal, High, Higher, Dialog, Overlay }

    private readonly List<Func<bool>>[] listenersByPriority = [.. Enum.GetValues<Priority>().Select(static _ => new List<Func<bool>>())];
    private bool wasHeld;

    public void AddBackPressListener(Priority priority, Func<bool> listener) => listenersByPriority[(int)priority].Insert(0, listener);
    public void RemoveBackPressListener(Priority priority, Func<bool> listener) => listenersByPriority[(int)priority].Remove(listener);

    public void NotifyBackPressed()
    {
        for (var priority = Priority.Overlay; priority >= Priority.Lower; priority--)
        {
            // Iterate over a copy, because a listener may add or remove others.
            foreach (var listener in listenersByPriority[(int)priority].ToArray())
                if (listener()) return;
        }
    }

    protected override void OnUpdate()
    {
        // While a key is held down, its press event repeats. Only the first one counts.
        if (Stage.Input.WasPressed(Key.Escape) && !wasHeld) NotifyBackPressed();
        wasHeld = Stage.Input.IsHeld(Key.Escape);
    }
}
