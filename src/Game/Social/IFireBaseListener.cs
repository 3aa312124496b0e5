namespace Quillet.Game;

/// <summary>The new value of a record, or of a part of it.</summary>
/// <param name="Json">The value as JSON. Empty if the record was removed.</param>
public sealed record RecordEvent(string Path, string Json);

/// <summary>Receives an event when a record changes. Events arrive on the main thread, up to half a minute after the change.</summary>
public interface IFireBaseListener
{
    void OnValueChanged(object sender, RecordEvent change);
    void OnChildAdded(object sender, RecordEvent child) { }
    void OnChildChanged(object sender, RecordEvent child) { }
    void OnChildRemoved(object sender, RecordEvent child) { }

    /// <summary>Never called, because the children of a record have no order.</summary>
    void OnChildMoved(object sender, RecordEvent child) { }
}
