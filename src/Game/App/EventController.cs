namespace Quillet.Game;

/// <summary>Stores the listeners of all events. Listeners with priority are called before the others.</summary>
public sealed class EventController
{
    private const int NormalSlot = 0, PrioritySlot = 1, SlotCount = 2;

    /// <summary>
    /// The listeners of each event, by the event's name. The array contains one delegate for normal listeners and one for those with priority.
    /// </summary>
    private readonly Dictionary<string, Delegate?[]> listenersByEvent = [];

    private readonly HashSet<string> permanentEvents = [];

    /// <summary>The listeners of all events, by the event's name.</summary>
    public IReadOnlyDictionary<string, Delegate?[]> TheRouter => listenersByEvent;

    public bool ContainsEvent(string eventType) => listenersByEvent.ContainsKey(eventType);

    public void AddEventListener(string eventType, Delegate handler, bool hasPriority)
    {
        if (!listenersByEvent.TryGetValue(eventType, out var slots))
        {
            slots = new Delegate?[SlotCount];
            listenersByEvent[eventType] = slots;
        }
        var slot = GetSlot(hasPriority);
        var listeners = slots[slot];
        if (listeners is not null && listeners.GetType() != handler.GetType())
            throw new EventException($"Can't add {handler.GetType()} to the event {eventType}, whose listeners are of type {listeners.GetType()}");
        slots[slot] = Delegate.Combine(RemoveDestroyed(listeners), handler);
    }

    public void RemoveEventListener(string eventType, Delegate handler, bool hasPriority)
    {
        if (!listenersByEvent.TryGetValue(eventType, out var slots)) return;
        var slot = GetSlot(hasPriority);
        var listeners = slots[slot];
        if (listeners is not null && listeners.GetType() != handler.GetType())
            throw new EventException($"Can't remove {handler.GetType()} from the event {eventType}, whose listeners are of type {listeners.GetType()}");
        slots[slot] = Delegate.Remove(listeners, handler);
        if (slots.All(static slot => slot is null)) listenersByEvent.Remove(eventType);
    }

    /// <summary>
    /// Calls all listeners of an event, those with priority first. A listener with priority can remove normal ones before they are called. If a
    /// listener adds another one with the same priority, the new listener only receives the next event.
    /// </summary>
    /// <param name="call">Passes the arguments to a listener of the event's type.</param>
    public void TriggerEvent<TListener, TArgs>(string eventType, TArgs args, Action<TListener, TArgs> call) where TListener : Delegate
    {
        if (!listenersByEvent.TryGetValue(eventType, out var slots)) return;
        NotifySlot(PrioritySlot);
        NotifySlot(NormalSlot);

        void NotifySlot(int slot)
        {
            var listeners = slots[slot];
            if (listeners is null) return;
            if (listeners.GetType() != typeof(TListener))
                throw new EventException($"Can't raise the event {eventType} for {typeof(TListener)}, since its listeners are of type {listeners.GetType()}");
            Notify((TListener)listeners, args, call);
        }
    }

    /// <summary>
    /// Calls each listener, unless its object was destroyed. If a listener throws an exception, logs the error and continues with the next one.
    /// </summary>
    public static void Notify<TListener, TArgs>(TListener? listeners, TArgs args, Action<TListener, TArgs> call) where TListener : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (IsDestroyed(listener)) continue;
            try { call(listener, args); }
            catch (Exception error) { KeelLog.Log.Exception(error); }
        }
    }

    /// <summary>Marks an event as permanent, so that <see cref="Cleanup"/> doesn't remove its listeners.</summary>
    public void MarkAsPermanent(string eventType) => permanentEvents.Add(eventType);

    /// <summary>Removes all listeners, except for those of permanent events.</summary>
    public void Cleanup()
    {
        foreach (var eventType in listenersByEvent.Keys)
            if (!permanentEvents.Contains(eventType)) listenersByEvent.Remove(eventType);
    }

    private static int GetSlot(bool hasPriority) => hasPriority ? PrioritySlot : NormalSlot;

    private static bool IsDestroyed(Delegate listener) => listener.Target is EngineObject { IsDestroyed: true };

    private static Delegate? RemoveDestroyed(Delegate? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            if (IsDestroyed(listener)) listeners = Delegate.Remove(listeners, listener);
        return listeners;
    }
}

/// <summary>Thrown if an event is raised with arguments that its listeners don't accept, or if a listener of another type is added.</summary>
public sealed class EventException(string message, Exception? inner = null) : Exception(message, inner);
