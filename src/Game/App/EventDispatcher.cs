/*
 * Forwards calls to an EventController, which keeps the listeners and calls them. The controller
 * comes from a PerStage, so the static methods hold no listeners of their own. An event is
 * identified by its text, and each overload stands for one number of arguments, from none to four.
 * The trigger methods differ from the others: they bring every argument list into the same shape,
 * one value plus a function that unpacks it, so the controller needs only one way to call
 * listeners.
 */
namespace Quillet.Game;

/// <summary>
/// The event bus, through which parts of the game notify each other. <c>TriggerEvent</c> calls the listeners at once, those with priority first.
/// Listeners of destroyed nodes and components are dropped automatically. All others, such as static methods, must be removed.
/// </summary>
public static class EventDispatcher
{
    private static readonly PerStage<EventController> ControllerPerStage = new(static () => new());

    /// <summary>
    /// Read again at each call instead of being kept in a field, so that the PerStage decides each
    /// time which controller is used.
    /// </summary>
    private static EventController Controller => ControllerPerStage.Value;

    /// <summary>
    /// Entries of the arrays can be null, so check each one before using it.
    /// </summary>
    public static IReadOnlyDictionary<string, Delegate?[]> TheRouter => Controller.TheRouter;

    /// <summary>
    /// The parameter types become part of the delegate's type: a handler for TriggerEvent("x", 3)
    /// has to be an Action&lt;int&gt;, not an Action or an Action&lt;long&gt;.
    /// </summary>
    public static void AddEventListener(string eventType, Action handler, bool hasPriority = false) =>
        Controller.AddEventListener(eventType, handler, hasPriority);
    public static void AddEventListener<T1>(string eventType, Action<T1> handler, bool hasPriority = false) =>
        Controller.AddEventListener(eventType, handler, hasPriority);
    public static void AddEventListener<T1, T2>(string eventType, Action<T1, T2> handler, bool hasPriority = false) =>
        Controller.AddEventListener(eventType, handler, hasPriority);
    public static void AddEventListener<T1, T2, T3>(string eventType, Action<T1, T2, T3> handler, bool hasPriority = false) =>
        Controller.AddEventListener(eventType, handler, hasPriority);
    public static void AddEventListener<T1, T2, T3, T4>(string eventType, Action<T1, T2, T3, T4> handler, bool hasPriority = false) =>
        Controller.AddEventListener(eventType, handler, hasPriority);

    /// <summary>
    /// hasPriority is false by default here too. Code that added a listener with true has to repeat
    /// it, or the controller receives a different value than before.
    /// </summary>
    public static void RemoveEventListener(string eventType, Action handler, bool hasPriority = false) =>
        Controller.RemoveEventListener(eventType, handler, hasPriority);
    public static void RemoveEventListener<T1>(string eventType, Action<T1> handler, bool hasPriority = false) =>
        Controller.RemoveEventListener(eventType, handler, hasPriority);
    public static void RemoveEventListener<T1, T2>(string eventType, Action<T1, T2> handler, bool hasPriority = false) =>
        Controller.RemoveEventListener(eventType, handler, hasPriority);
    public static void RemoveEventListener<T1, T2, T3>(string eventType, Action<T1, T2, T3> handler, bool hasPriority = false) =>
        Controller.RemoveEventListener(eventType, handler, hasPriority);
    public static void RemoveEventListener<T1, T2, T3, T4>(string eventType, Action<T1, T2, T3, T4> handler, bool hasPriority = false) =>
        Controller.RemoveEventListener(eventType, handler, hasPriority);

    /// <summary>
    /// The controller's method expects a value to pass on. Without arguments, an unused bool fills
    /// that place, and the function ignores it.
    /// </summary>
    public static void TriggerEvent(string eventType) =>
        Controller.TriggerEvent<Action, bool>(eventType, default, static (call, _) => call());
    public static void TriggerEvent<T1>(string eventType, T1 arg1) =>
        Controller.TriggerEvent<Action<T1>, T1>(eventType, arg1, static (call, a) => call(a));
    /// <summary>
    /// A static lambda can't capture arg1 and arg2, so they travel in a tuple. For example,
    /// TriggerEvent("x", 3, "a") passes (3, "a"), and each listener is called as call(3, "a"). The
    /// overloads with three and four arguments do the same.
    /// </summary>
    public static void TriggerEvent<T1, T2>(string eventType, T1 arg1, T2 arg2) =>
        Controller.TriggerEvent<Action<T1, T2>, (T1, T2)>(eventType, (arg1, arg2), static (call, a) => call(a.Item1, a.Item2));
    public static void TriggerEvent<T1, T2, T3>(string eventType, T1 arg1, T2 arg2, T3 arg3) =>
        Controller.TriggerEvent<Action<T1, T2, T3>, (T1, T2, T3)>(eventType, (arg1, arg2, arg3),
            static (call, a) => call(a.Item1, a.Item2, a.Item3));
    public static void TriggerEvent<T1, T2, T3, T4>(string eventType, T1 arg1, T2 arg2, T3 arg3, T4 arg4) =>
        Controller.TriggerEvent<Action<T1, T2, T3, T4>, (T1, T2, T3, T4)>(eventType, (arg1, arg2, arg3, arg4),
            static (call, a) => call(a.Item1, a.Item2, a.Item3, a.Item4));

    public static void MarkAsPermanent(string eventType) => Controller.MarkAsPermanent(eventType);
    public static void Cleanup() => Controller.Cleanup();
}
