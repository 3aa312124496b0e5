namespace Quillet.Engine;

/// <summary>Raises events so that an exception in one handler is logged and the other handlers are still called.</summary>
internal static class EventInvoker
{
    /// <param name="handlers">The event's delegate; null if it has no handlers.</param>
    /// <param name="invoke">Calls a single handler with the event's arguments.</param>
    public static void Notify<T>(T? handlers, Action<T> invoke) where T : Delegate
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try { invoke(handler); }
            catch (Exception error) { Log.Error($"An event handler of {handler.Method.DeclaringType?.Name} failed: {error.Message}", error); }
        }
    }
}
