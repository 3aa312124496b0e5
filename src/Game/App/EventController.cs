namespace Quillet.Game;

/// <summary>Stores the listeners of all events. Listeners with priority are called before the others.</summary>
public sealed partial class EventController
{
    // The index of each group of listeners in the arrays of `listenersByEvent`
    private const int Normal = 0;
    private const int Priority = 1;

    /// <summary>
    /// The listeners of each event, by the event's name. The array contains one delegate for normal listeners and one for those with priority.
    /// </summary>
    private readonly Dictionary<string, Delegate?[]> listenersByEvent = [];

    private readonly HashSet<string> permanentEvents = [];

    /// <summary>The listeners of all events, by the event's name.</summary>
    public IReadOnlyDictionary<string, Delegate?[]> TheRouter => listenersByEvent;

    public void AddEventListener(string eventType, Delegate handler, bool hasPriority)
    {
        if (!listenersByEvent.TryGetValue(eventType, out var groups))
        {
            groups = new Delegate?[2];
            listenersByEvent[eventType] = groups;
        }
        ref var listeners = ref groups[hasPriority ? Priority : Normal];
        RequireType(eventType, listeners, handler.GetType());
        listeners = Delegate.Combine(RemoveDestroyed(listeners), handler);
    }

    public void RemoveEventListener(string eventType, Delegate handler, bool hasPriority)
    {
        if (!listenersByEvent.TryGetValue(eventType, out var groups)) return;
        ref var listeners = ref groups[hasPriority ? Priority : Normal];
        RequireType(eventType, listeners, handler.GetType());
        listeners = Delegate.Remove(listeners, handler);
        if (groups is [null, null]) listenersByEvent.Remove(eventType);
    }

    /// <summary>
    /// Calls all listeners of an event, those with priority first. A listener with priority can remove normal ones before they are called. If a
    /// listener adds another one with the same priority, the new listener only receives the next event.
    /// </summary>
    /// <param name="call">Passes the arguments to a listener of the event's type.</param>
    public void TriggerEvent<TListener, TArgs>(string eventType, TArgs args, Action<TListener, TArgs> call) where TListener : Delegate
    {
        if (!listenersByEvent.TryGetValue(eventType, out var groups)) return;
        NotifyGroup(Priority);
        NotifyGroup(Normal);

        void NotifyGroup(int index)
        {
            RequireType(eventType, groups[index], typeof(TListener));
            Notify((TListener?)groups[index], args, call);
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

    /// <summary>Throws an exception if an event already has listeners of another type.</summary>
    private static void RequireType(string eventType, Delegate? listeners, Type type)
    {
        if (listeners is not null && listeners.GetType() != type)
            throw new EventException($"The listeners of the event {eventType} are of type {listeners.GetType()}, but this call needs {type}");
    }

    private static Delegate? RemoveDestroyed(Delegate? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            if (IsDestroyed(listener)) listeners = Delegate.Remove(listeners, listener);
        return listeners;
    }

    private static bool IsDestroyed(Delegate listener) => listener.Target is EngineObject { IsDestroyed: true };
}

/// <summary>Thrown if an event is raised with arguments that its listeners don't accept, or if a listener of another type is added.</summary>
public sealed class EventException(string message, Exception? inner = null) : Exception(message, inner);
