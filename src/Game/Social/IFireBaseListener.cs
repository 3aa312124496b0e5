namespace Quillet.Game;

/// <summary>A record, or a part of one, as it is now.</summary>
/// <param name="Json">Empty if it is gone.</param>
public sealed record RecordEvent(string Path, string Json);

/// <summary>Hears of changes of a record, on the main thread and within half a minute.</summary>
public interface IFireBaseListener
{
    void OnValueChanged(object sender, RecordEvent change);
    void OnChildAdded(object sender, RecordEvent child) { }
    void OnChildChanged(object sender, RecordEvent child) { }
    void OnChildRemoved(object sender, RecordEvent child) { }
    /// <summary>The service keeps children in no order, so that none moves.</summary>
    void OnChildMoved(object sender, RecordEvent child) { }
}
