namespace Quillet.Tests;

internal static class Garbage
{
    /// <summary>Doing this again and again comes to allocate nothing. At first the runtime may, until it has compiled all of it for good.</summary>
    public static void AssertNone(Action action) => Assert.True(SpinWait.SpinUntil(() => Of(action) == 0, TimeSpan.FromSeconds(30)));

    private static long Of(Action action)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
