namespace Quillet.Bench;

internal static class Statistics
{
    /// <summary>Returns the median. Single slow runs, caused by other programs, affect it less than the average.</summary>
    public static double Median(this double[] times) => times.Order().ElementAt(times.Length / 2);
}
