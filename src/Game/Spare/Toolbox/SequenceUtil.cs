namespace Quillet.Game;

public static class SequenceUtil
{
    /// <summary>Schedules a callback after a number of seconds. Others can be inserted before it.</summary>
    public static SequenceTask StartTask(float delay, Action onCompleted)
    {
        var task = new SequenceTask();
        task.SetTotalTask(delay, onCompleted);
        return task;
    }
}
