namespace Quillet.Game;

/// <summary>The current value of a record or of a part of it.</summary>
/// <param name="Json">Empty if the record was removed.</param>
public sealed record RecordEvent(string Path, string Json);

/// <summary>Receives events when a record changes, on the main thread and with a delay of up to half a minute.</summary>
public interface IFireBaseListener
{
    void OnValueChanged(object sender, RecordEvent change);
    void OnChildAdded(object sender, RecordEvent child) { }
    void OnChildChanged(object sender, RecordEvent child) { }
    void OnChildRemoved(object sender, RecordEvent child) { }

    /// <summary>Never called, since the service keeps children in no order.</summary>
    void OnChildMoved(object sender, RecordEvent child) { }
}
