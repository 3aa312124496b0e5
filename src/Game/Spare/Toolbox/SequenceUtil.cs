namespace Quillet.Game;

public static class SequenceUtil
{
    /// <summary>Schedules a callback after a number of seconds. Others can be inserted before it.</summary>
    public static SequenceTask StartTask(float totalTime, Action completeCallback)
    {
        var task = new SequenceTask();
        task.SetTotalTask(totalTime, completeCallback);
        return task;
    }
}
