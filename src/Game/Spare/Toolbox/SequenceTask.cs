namespace Quillet.Game;

/// <summary>Schedules callbacks relative to the creation of this object.</summary>
public sealed class SequenceTask
{
    private readonly Sequence sequence = new();
    private float insertPosition;

    /// <summary>Schedules a callback a number of seconds after all current ones.</summary>
    public void SetTotalTask(float totalTime, Action completeCallback) => sequence.AppendInterval(totalTime).Append(completeCallback);

    /// <summary>Schedules a callback a number of seconds after the one that was inserted before. Calls it at once if that isn't after the start.</summary>
    public void InsertCallback(float interval, Action callback)
    {
        insertPosition = Math.Max(0, insertPosition + interval);
        if (insertPosition > 0) sequence.Insert(insertPosition, callback);
        else callback();
    }
}
