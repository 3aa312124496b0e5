namespace Quillet.Tests;

internal static class Garbage
{
    /// <summary>
    /// Asserts that an action doesn't allocate memory. It is repeated until then, since the runtime itself allocates until it has compiled the
    /// code with all optimisations.
    /// </summary>
    public static void AssertNone(Action action) => Assert.True(SpinWait.SpinUntil(() => MeasureAllocation(action) == 0, TimeSpan.FromSeconds(30)));

    private static long MeasureAllocation(Action action)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
