/*
 * Checks how Loom limits its background workers, hands actions to the main thread and turns
 * coroutines into tasks. Workers run on real threads, so the tests wait for them with a limit of
 * ten seconds, while the queues of the main thread advance only when a test plays a frame.
 * Exceptions thrown on purpose end up in Errors, which the tests count or check and then clear.
 */
using System.Collections.Concurrent;

namespace Quillet.Tests;

/// <summary>Background workers and the queues that return results to the main thread, see <see cref="Loom"/>.</summary>
public class LoomTests : StageTest
{
    [Fact]
    public void AtMostEightWorkersRunAtOnce()
    {
        var cancellation = TestContext.Current.CancellationToken;
        // Starts without permits, so each worker counts itself as running and then blocks until
        // the test releases it.
        using var mayFinish = new SemaphoreSlim(0);
        var running = 0;
        var maxRunning = 0;
        var finished = 0;
        void Work()
        {
            InterlockedMax(ref maxRunning, Interlocked.Increment(ref running));
            mayFinish.Wait(cancellation);
            Interlocked.Decrement(ref running);
            Interlocked.Increment(ref finished);
        }
        for (var i = 0; i < 8; i++) Loom.RunAsync(Work);
        // RunAsync blocks its caller while eight workers are busy. On the test's own thread the
        // ninth call would never return, and the release below would never be reached.
        var ninth = new Thread(() => Loom.RunAsync(Work));
        ninth.Start();
        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref running) == 8, 10_000));
        Assert.True(ninth.IsAlive);

        mayFinish.Release(9);
        Assert.True(ninth.Join(10_000));
        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref finished) == 9, 10_000));
        Assert.Equal(8, maxRunning);
    }

    [Fact]
    public void WorkerThatThrowsMakesRoomForTheNext()
    {
        // Twenty is more than the limit of eight: if a failed worker kept its place, the ninth
        // call would block here.
        for (var i = 0; i < 20; i++) Loom.RunAsync(static () => throw new InvalidOperationException("on purpose"));
        Assert.True(SpinWait.SpinUntil(() => Errors.Count == 20, 10_000));
        Errors.Clear();
    }

    [Fact]
    public void QueuedActionsRunInOrderOnTheMainThreadInTheNextFrame()
    {
        var mainThread = Environment.CurrentManagedThreadId;
        var calls = new ConcurrentQueue<string>();
        using var queued = new ManualResetEventSlim();
        Loom.RunAsync(() =>
        {
            Loom.QueueOnMainThread(() => calls.Enqueue("first"));
            Loom.QueueOnMainThread(static () => throw new InvalidOperationException("on purpose"));
            Loom.QueueOnMainThread(() =>
            {
                calls.Enqueue(Environment.CurrentManagedThreadId == mainThread ? "main" : "elsewhere");
                Loom.QueueOnMainThread(() => calls.Enqueue("next"));
            });
            queued.Set();
        });
        Assert.True(queued.Wait(10_000, TestContext.Current.CancellationToken));
        Assert.Empty(calls);

        PlayFrame();
        // The exception of the second action doesn't keep the third from running, and an action
        // queued during a frame waits for the following one.
        Assert.Equal(["first", "main"], calls);
        PlayFrame();
        Assert.Equal(["first", "main", "next"], calls);
        Assert.Single(Errors);
        Errors.Clear();
    }

    [Fact]
    public void FrameQueueRunsOneActionPerFrameAndDelaysAreKept()
    {
        var calls = "";
        foreach (var letter in "abc") Loom.EnqueueForFrame(() => calls += letter);
        // With frames of 0.1 seconds the delay has not passed after 0.2 but has after 0.3, so the
        // mark comes in the third frame, behind the "c" of that frame.
        Loom.QueueOnMainThread(() => calls += "!", delay: 0.25f);
        var callsByFrame = new List<string>();
        for (var i = 0; i < 4; i++)
        {
            PlayFrame(0.1f);
            callsByFrame.Add(calls);
        }
        Assert.Equal(["a", "ab", "abc!", "abc!"], callsByFrame);
    }

    [Fact]
    public void TaskCompletesWithItsCoroutine()
    {
        static IEnumerator<Wait> Run(bool succeeds)
        {
            yield return Wait.Frame;
            if (!succeeds) throw new InvalidOperationException("on purpose");
        }
        var succeeding = Loom.RunAsTask(Run(succeeds: true));
        var failing = Loom.RunAsTask(Run(succeeds: false));
        Assert.False(succeeding.IsCompleted || failing.IsCompleted);
        PlayFrame();
        Assert.True(succeeding.IsCompletedSuccessfully);
        // An exception in the coroutine cancels the task instead of faulting it, and is reported
        // once through Errors.
        Assert.True(failing.IsCanceled);
        Assert.Single(Errors);
        Errors.Clear();
    }

    private static void InterlockedMax(ref int max, int value)
    {
        // If another thread changes max first, the exchange fails and the new maximum is read.
        // With value 5 and a maximum that went from 3 to 6, the loop then ends without writing.
        for (var old = Volatile.Read(ref max); value > old; old = Volatile.Read(ref max))
            if (Interlocked.CompareExchange(ref max, value, old) == old) return;
    }
}
