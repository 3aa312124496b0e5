namespace Quillet.Bench;

internal static class Statistics
{
    /// <summary>Returns the median, which is less sensitive to interruptions by other programs than the mean.</summary>
    public static double Median(this double[] times) => times.Order().ElementAt(times.Length / 2);
}
