namespace Quillet.Game;

public static class SequenceUtil
{
    /// <summary>Calls after so many seconds. More calls can be put in before that.</summary>
    public static SequenceTask StartTask(float totalTime, Action completeCallback)
    {
        var task = new SequenceTask();
        task.SetTotalTask(totalTime, completeCallback);
        return task;
    }
}
