/*
 * Checks three ways to run work in order: AsyncTaskManager with named queues of numbered slots,
 * TaskPool with a limit on running tasks, and SequenceTask with timed callbacks. The queue tests
 * add tasks and report slots as done or failed, while started collects the slots whose task began.
 * The pool is driven by calling Update directly, the sequence by playing frames of a set length.
 */
namespace Quillet.Tests;

/// <summary>Queues of dialogs and other tasks that run one after the other.</summary>
public class TaskQueueTests : StageTest
{
    private const string Queue = AsyncTaskManager.MapSceneDialogShowQueue;

    private readonly AsyncTaskManager manager;
    private readonly List<int> started = [];

    public TaskQueueTests() => manager = Stage.Persistent.Add<AsyncTaskManager>();

    /// <param name="steps">"a0" adds a task to slot 0, "d0" reports that it is done, "f0" that it has failed.</param>
    /// <param name="expected">Slots of the tasks that were started, in order.</param>
    [Theory]
    [InlineData("a0", "0")]
    [InlineData("a1", "")]
    [InlineData("a1 d0", "1")]
    [InlineData("a1 f0", "1")]
    [InlineData("a2 a1 a0 d0 d1", "012")]
    [InlineData("a0 d1 a2 d0", "0")] // only the next slot is checked
    [InlineData("a0 d0 d1 a2 a2", "022")] // finished slots stay finished
    [InlineData("a1 a1 d0", "1")] // the second task replaces the first
    [InlineData("a0 d0 d5 d1 a2", "02")]
    public void TasksStartWhenAllBeforeThemAreFinished(string steps, string expected)
    {
        // In "a0 d1 a2 d0" task 0 starts at once, slot 1 is marked done, and task 2 waits for slot
        // 0. The last step looks only at slot 1, which has no task, so task 2 stays waiting and
        // the result is "0".
        foreach (var step in steps.Split(' '))
        {
            var slot = step[1] - '0';
            if (step[0] == 'a') Assert.True(manager.AddAsyncTask(Queue, new AsyncTask(slot, task => started.Add(task.Order))));
            else if (step[0] == 'd') Assert.True(manager.OnAsyncTaskDone(Queue, slot));
            else Assert.True(manager.OnAsyncTaskFail(Queue, slot));
        }
        Assert.Equal(expected, string.Concat(started));
    }

    [Fact]
    public void UnknownQueuesAndSlotsAreRejected()
    {
        Assert.False(manager.AddAsyncTask("nowhere", new AsyncTask(0, null)));
        Assert.False(manager.OnAsyncTaskDone("nowhere", 0));
        // The slots of this queue end at 2, so 3 is refused. The call below is refused because the
        // queue already exists.
        Assert.False(manager.AddAsyncTask(Queue, new AsyncTask(3, null)));
        Assert.False(manager.AddQueue(Queue, 9));
    }

    [Fact]
    public void CheckEventStartsTheFirstWaitingTask()
    {
        manager.OnAsyncTaskDone(Queue, 1);
        manager.AddAsyncTask(Queue, new AsyncTask(2, task => started.Add(task.Order)));
        manager.OnAsyncTaskDone(Queue, 0);
        // Slots 0 and 1 are done, but reporting 0 looked no further than slot 1. Task 2 waits
        // until the event makes the manager look through the queue.
        Assert.Empty(started);
        EventDispatcher.TriggerEvent(GlobalEvents.CheckTaskQueue, Queue);
        Assert.Equal([2], started);
    }

    [Fact]
    public void PoolStartsOneTaskPerFrameAndRunsFiveAtMost()
    {
        var pool = new TaskPool<CountingTask>();
        var tasks = Enumerable.Range(0, 7).Select(_ => new CountingTask(pool)).ToList();
        tasks.ForEach(pool.AddTask);
        for (var i = 0; i < 7; i++) pool.Update(1);
        // One task starts in each frame and is updated in that same frame, so the first has 7
        // updates and the fifth 3. The last two wait, as five are running.
        Assert.Equal([7, 6, 5, 4, 3, 0, 0], tasks.Select(task => task.Updates));

        // The first task removes itself during its update. The tasks behind it are updated again from the next frame on.
        tasks[0].RemovesItself = true;
        pool.Update(1);
        Assert.Equal([8, 6, 5, 4, 3, 0, 0], tasks.Select(task => task.Updates));
        pool.Update(1);
        // The place of the first task is free now, so the sixth has its first update while the
        // seventh still waits.
        Assert.Equal([8, 7, 6, 5, 4, 1, 0], tasks.Select(task => task.Updates));

        pool.RemoveTask(tasks[6]);
        pool.ClearAllTask();
        // The first was stopped by its own removal and the next five by ClearAllTask. The seventh
        // never started, so removing it calls no Stop.
        Assert.Equal([1, 1, 1, 1, 1, 1, 0], tasks.Select(task => task.Stops));
    }

    [Fact]
    public void SequenceRunsCallbacksAtTheirTimes()
    {
        var calls = "";
        var sequence = new SequenceTask();
        sequence.InsertCallback(-1, () => calls += "a");
        // A negative time runs the callback within the call, before any frame.
        Assert.Equal("a", calls);

        sequence.InsertCallback(0.15f, () => calls += "b");
        sequence.InsertCallback(0.15f, () => calls += "c");
        sequence.SetTotalTask(0.2f, () => calls += "d");
        PlayFrame();
        var callsByFrame = new List<string>();
        for (var i = 0; i < 5; i++)
        {
            PlayFrame(0.11f);
            callsByFrame.Add(calls);
        }
        // The times add up: b is due at 0.15, c at 0.3 and d at 0.5. Frames of 0.11 reach 0.22,
        // 0.33 and 0.55 in the second, third and fifth step, and nothing is due at 0.44.
        Assert.Equal(["a", "ab", "abc", "abc", "abcd"], callsByFrame);
    }

    private sealed class CountingTask(TaskPool<CountingTask> pool) : ITask
    {
        public int Updates { get; private set; }
        public int Stops { get; private set; }
        public bool RemovesItself { get; set; }

        public void Start() { }
        public void Stop() => Stops++;

        public void Update(float elapseSeconds)
        {
            Updates++;
            // Removes the task while the pool is going through its tasks, which the pool has to
            // withstand.
            if (RemovesItself) pool.RemoveTask(this);
        }
    }
}
