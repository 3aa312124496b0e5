namespace Quillet.Game;

/// <summary>The listeners by event: for each a normal slot and a priority slot, whose listeners take the same arguments.</summary>
public sealed class EventController
{
    private const int Slots = 2;

    private readonly Dictionary<string, Delegate?[]> m_theRouter = [];
    private readonly HashSet<string> m_permanentEvents = [];

    public IReadOnlyDictionary<string, Delegate?[]> TheRouter => m_theRouter;

    public bool ContainsEvent(string eventType) => m_theRouter.ContainsKey(eventType);

    public void AddEventListener(string eventType, Delegate handler, bool pPriority)
    {
        if (!m_theRouter.TryGetValue(eventType, out var slots)) m_theRouter[eventType] = slots = new Delegate?[Slots];
        ref var slot = ref slots[pPriority ? 1 : 0];
        if (slot is not null && slot.GetType() != handler.GetType())
            throw new EventException(
                $"Try to add not correct event {eventType}. Current type is {slot.GetType().Name}, adding type is {handler.GetType().Name}.");
        slot = Delegate.Combine(WithoutDestroyed(slot), handler);
    }

    public void RemoveEventListener(string eventType, Delegate handler, bool pPriority)
    {
        if (!m_theRouter.TryGetValue(eventType, out var slots)) return;
        ref var slot = ref slots[pPriority ? 1 : 0];
        if (slot is not null && slot.GetType() != handler.GetType())
            throw new EventException($"Remove listener {eventType}\" failed, Current type is {slot.GetType()}, adding type is {handler.GetType()}.");
        slot = Delegate.Remove(slot, handler);
        if (slots.All(static slot => slot is null)) m_theRouter.Remove(eventType);
    }

    /// <summary>
    /// A slot is read only when its turn comes, then walked as it was: a priority listener can still remove a normal
    /// one, and nobody who subscribes meanwhile is called before the next time.
    /// </summary>
    public void TriggerEvent<TListener, TArgs>(string eventType, TArgs args, Action<TListener, TArgs> call) where TListener : Delegate
    {
        if (!m_theRouter.TryGetValue(eventType, out var slots)) return;
        for (var i = slots.Length - 1; i >= 0; i--)
        {
            var slot = slots[i];
            if (slot is null) continue;
            if (slot.GetType() != typeof(TListener)) throw new EventException($"TriggerEvent {eventType} error: types of parameters are not match.");
            Notify((TListener)slot, args, call);
        }
    }

    /// <summary>Calls each of them but those that are destroyed. One that fails is logged and stops no other.</summary>
    public static void Notify<TListener, TArgs>(TListener? listeners, TArgs args, Action<TListener, TArgs> call) where TListener : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (IsGone(listener)) continue;
            try { call(listener, args); }
            catch (Exception error) { KeelLog.Log.Exception(error); }
        }
    }

    private static bool IsGone(Delegate listener) => listener.Target is EngineObject { Destroyed: true };

    private static Delegate? WithoutDestroyed(Delegate? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            if (IsGone(listener)) listeners = Delegate.Remove(listeners, listener);
        return listeners;
    }

    public void MarkAsPermanent(string eventType) => m_permanentEvents.Add(eventType);

    public void Cleanup()
    {
        foreach (var eventType in m_theRouter.Keys)
            if (!m_permanentEvents.Contains(eventType)) m_theRouter.Remove(eventType);
    }
}

/// <summary>Somebody subscribes or raises an event with the wrong arguments.</summary>
public sealed class EventException(string message, Exception? inner = null) : Exception(message, inner);
