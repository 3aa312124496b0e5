namespace Quillet.Tests;

internal static class Allocations
{
    /// <summary>
    /// Asserts that an action doesn't allocate memory. The action is repeated for a while, because the runtime itself allocates until it has
    /// compiled the code with all optimisations.
    /// </summary>
    public static void AssertNone(Action action) => Assert.True(SpinWait.SpinUntil(() => MeasureAllocation(action) == 0, TimeSpan.FromSeconds(30)));

    private static long MeasureAllocation(Action action)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
