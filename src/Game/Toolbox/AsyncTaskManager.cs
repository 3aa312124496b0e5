namespace Quillet.Game;

/// <summary>Shows the pop-ups of different features in a fixed order. One queue is for the time after signing in, the other one for the map.</summary>
public sealed class AsyncTaskManager : Component
{
    public const string FbLoginDialogShowQueue = nameof(FbLoginDialogShowQueue);
    public const string MapSceneDialogShowQueue = nameof(MapSceneDialogShowQueue);

    private readonly Dictionary<string, AsyncTaskQueue> allQueues = [];

    public bool AddQueue(string queueName, int totalCount) =>
        allQueues.TryAdd(queueName, new AsyncTaskQueue(queueName, totalCount));

    public AsyncTaskQueue? FindQueue(string name) => allQueues.GetValueOrDefault(name);

    public bool AddAsyncTask(string queueName, AsyncTask task) => FindQueue(queueName)?.AddAsyncTask(task) ?? false;
    public bool OnAsyncTaskDone(string queueName, int order) => Finish(queueName, order, AsyncTaskState.Done);
    public bool OnAsyncTaskFail(string queueName, int order) => Finish(queueName, order, AsyncTaskState.Failed);
    public void CheckQueue(string name) => FindQueue(name)?.Check();

    protected override void OnCreate()
    {
        AddQueue(FbLoginDialogShowQueue, 2);
        AddQueue(MapSceneDialogShowQueue, 3);
        EventDispatcher.AddEventListener<string>(GlobalEvents.CheckTaskQueue, CheckQueue);
    }

    private bool Finish(string queueName, int order, AsyncTaskState state)
    {
        if (FindQueue(queueName) is not { } queue) return false;
        queue.OnTaskFinished(order, state);
        return true;
    }
}
