namespace Quillet.Game;

/// <summary>
/// The back key. Listeners are asked from the highest priority down, the latest first, until one takes the key by
/// answering true.
/// </summary>
public sealed class KeyEventManager : Component
{
    public enum Priority { lower, low, normal, high, higher, hpp, hppp }

    private readonly List<Func<bool>>[] backListenerDic = [.. Enum.GetValues<Priority>().Select(static _ => new List<Func<bool>>())];
    private bool held;

    public void AddBackPressListener(Priority priority, Func<bool> listener) => backListenerDic[(int)priority].Insert(0, listener);
    public void RemoveBackPressListener(Priority priority, Func<bool> listener) => backListenerDic[(int)priority].Remove(listener);

    public void onBackPressed()
    {
        for (var priority = Priority.hppp; priority >= Priority.lower; priority--)
        {
            // A copy, since listeners come and go while they are asked.
            foreach (var listener in backListenerDic[(int)priority].ToArray())
                if (listener()) return;
        }
    }

    protected override void OnUpdate()
    {
        // A key that is held repeats; it counts once.
        if (Stage.Input.WasPressed(Key.Escape) && !held) onBackPressed();
        held = Stage.Input.IsHeld(Key.Escape);
    }
}
