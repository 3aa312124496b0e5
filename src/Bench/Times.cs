namespace Quillet.Bench;

internal static class Times
{
    /// <summary>Unlike the mean it isn't moved by the moments in which the computer did something else.</summary>
    public static double Median(this double[] times) => times.Order().ElementAt(times.Length / 2);
}
