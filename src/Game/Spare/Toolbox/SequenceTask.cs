namespace Quillet.Game;

/// <summary>Calls at timed offsets from its making.</summary>
public sealed class SequenceTask
{
    private readonly Sequence sequence = new();
    private float insertPosition;

    /// <summary>Calls so many seconds after everything that is there now.</summary>
    public void SetTotalTask(float totalTime, Action completeCallback) => sequence.AppendInterval(totalTime).Append(completeCallback);

    /// <summary>Calls so many seconds after the one inserted before, or at once if that is no later than the start.</summary>
    public void InsertCallback(float interval, Action callback)
    {
        insertPosition = Math.Max(0, insertPosition + interval);
        if (insertPosition > 0) sequence.Insert(insertPosition, callback);
        else callback();
    }
}
