using System.Collections.Concurrent;

namespace Quillet.Tests;

public class LoomTests : StageTest
{
    [Fact]
    public void TheNinthWorkerWaitsForOneOfTheEight()
    {
        var cancelled = TestContext.Current.CancellationToken;
        using var free = new SemaphoreSlim(0);
        var (running, most, ended) = (0, 0, 0);
        void Work()
        {
            InterlockedMax(ref most, Interlocked.Increment(ref running));
            free.Wait(cancelled);
            Interlocked.Decrement(ref running);
            Interlocked.Increment(ref ended);
        }
        for (var i = 0; i < 8; i++) Loom.RunAsync(Work);
        var ninth = new Thread(() => Loom.RunAsync(Work));
        ninth.Start();
        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref running) == 8, 10_000));
        Assert.True(ninth.IsAlive);

        free.Release(9);
        Assert.True(ninth.Join(10_000));
        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref ended) == 9, 10_000));
        Assert.Equal(8, most);
    }

    [Fact]
    public void AWorkerThatThrowsGivesItsPlaceBack()
    {
        for (var i = 0; i < 20; i++) Loom.RunAsync(static () => throw new InvalidOperationException("on purpose"));
        Assert.True(SpinWait.SpinUntil(() => Errors.Count == 20, 10_000));
        Errors.Clear();
    }

    [Fact]
    public void ResultsComeBackInTheirOrderInTheNextFrame()
    {
        var main = Environment.CurrentManagedThreadId;
        var told = new ConcurrentQueue<string>();
        using var queued = new ManualResetEventSlim();
        Loom.RunAsync(() =>
        {
            Loom.QueueOnMainThread(() => told.Enqueue("first"));
            Loom.QueueOnMainThread(static () => throw new InvalidOperationException("on purpose"));
            Loom.QueueOnMainThread(() =>
            {
                told.Enqueue(Environment.CurrentManagedThreadId == main ? "main" : "elsewhere");
                Loom.QueueOnMainThread(() => told.Enqueue("next"));
            });
            queued.Set();
        });
        Assert.True(queued.Wait(10_000, TestContext.Current.CancellationToken));
        Assert.Empty(told);
        PlayFrame();
        Assert.Equal(["first", "main"], told);
        PlayFrame();
        Assert.Equal(["first", "main", "next"], told);
        Assert.Single(Errors);
        Errors.Clear();
    }

    [Fact]
    public void FrameActionsTakeAFrameEachAndDelayedOnesTheirTime()
    {
        var told = "";
        foreach (var letter in "abc") Loom.AddFrameQueue(() => told += letter);
        Loom.QueueOnMainThread(() => told += "!", delay: 0.25f);
        var seen = new List<string>();
        for (var i = 0; i < 4; i++)
        {
            PlayFrame(0.1f);
            seen.Add(told);
        }
        Assert.Equal(["a", "ab", "abc!", "abc!"], seen);
    }

    [Fact]
    public void ATaskEndsWithItsRoutine()
    {
        static IEnumerator<Wait> Steps(bool well)
        {
            yield return Wait.Frame;
            if (!well) throw new InvalidOperationException("on purpose");
        }
        var (good, bad) = (Loom.RunUITask(Steps(true)), Loom.RunUITask(Steps(false)));
        Assert.False(good.IsCompleted || bad.IsCompleted);
        PlayFrame();
        Assert.True(good.IsCompletedSuccessfully);
        Assert.True(bad.IsCanceled);
        Assert.Single(Errors);
        Errors.Clear();
    }

    private static void InterlockedMax(ref int most, int value)
    {
        for (var old = Volatile.Read(ref most); value > old; old = Volatile.Read(ref most))
            if (Interlocked.CompareExchange(ref most, value, old) == old) return;
    }
}
