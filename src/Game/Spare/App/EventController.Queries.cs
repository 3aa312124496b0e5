namespace Quillet.Game;

// Checks whether an event has listeners.
public sealed partial class EventController
{
    public bool ContainsEvent(string eventType) => listenersByEvent.ContainsKey(eventType);
}
