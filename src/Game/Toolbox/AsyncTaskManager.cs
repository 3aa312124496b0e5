namespace Quillet.Game;

/// <summary>
/// Opens the dialogs of different features one after the other, in a fixed order. There is one queue for the time after signing in, and one for the
/// map.
/// </summary>
public sealed class AsyncTaskManager : Component
{
    public const string FbLoginDialogShowQueue = nameof(FbLoginDialogShowQueue);

    /// <summary>The queue for the map. Nothing adds a task to it: <see cref="ArrivalPopups"/> chooses what opens there.</summary>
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
