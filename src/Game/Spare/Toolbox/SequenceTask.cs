namespace Quillet.Game;

/// <summary>Schedules callbacks relative to the creation of this object.</summary>
public sealed class SequenceTask
{
    private readonly Sequence sequence = new();
    private float insertTime;

    /// <summary>Schedules a callback a number of seconds after all current ones.</summary>
    public void SetTotalTask(float delay, Action onCompleted) => sequence.AppendInterval(delay).Append(onCompleted);

    /// <summary>Schedules a callback a number of seconds after the one that was inserted before. Calls it at once if that isn't after the start.</summary>
    public void InsertCallback(float interval, Action callback)
    {
        insertTime = Math.Max(0, insertTime + interval);
        if (insertTime > 0) sequence.Insert(insertTime, callback);
        else callback();
    }
}
