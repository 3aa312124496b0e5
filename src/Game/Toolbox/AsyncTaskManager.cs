namespace Quillet.Game;

/// <summary>Manages queues that show the pop-ups of different features in a fixed order, after signing in and on entering the map.</summary>
public sealed class AsyncTaskManager : Component
{
    public const string FbLoginDialogShowQueue = nameof(FbLoginDialogShowQueue);
    public const string MapSceneDialogShowQueue = nameof(MapSceneDialogShowQueue);

    private readonly Dictionary<string, AsyncTaskQueue> allQueues = [];

    public bool InitOneQueue(string queueName, int totalCount) =>
        allQueues.TryAdd(queueName, new AsyncTaskQueue(queueName, totalCount));

    public AsyncTaskQueue? findQueue(string name) => allQueues.GetValueOrDefault(name);

    public bool AddAsyncTask(string queueName, AsyncTask task) => findQueue(queueName)?.AddAsyncTask(task) ?? false;
    public bool OnAsyncTaskDone(string queueName, int order) => Finish(queueName, order, AsyncTaskState.done);
    public bool OnAsyncTaskFail(string queueName, int order) => Finish(queueName, order, AsyncTaskState.fail);
    public void chechQueue(string name) => findQueue(name)?.Check();

    protected override void OnCreate()
    {
        InitOneQueue(FbLoginDialogShowQueue, 2);
        InitOneQueue(MapSceneDialogShowQueue, 3);
        EventDispatcher.AddEventListener<string>(GlobalEvents.CheckTaskQueue, chechQueue);
    }

    private bool Finish(string queueName, int order, AsyncTaskState state)
    {
        if (findQueue(queueName) is not { } queue) return false;
        queue.OnTaskFinished(order, state);
        return true;
    }
}
