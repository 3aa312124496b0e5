namespace Quillet.Engine;

/// <summary>Calls all that listen to an event. One that fails is logged and stops no other.</summary>
internal static class Listeners
{
    public static void Notify<T>(T? all, Action<T> call) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(all))
        {
            try { call(listener); }
            catch (Exception error) { Log.Error($"{listener.Method.DeclaringType?.Name} failed to answer an event: {error.Message}", error); }
        }
    }
}
