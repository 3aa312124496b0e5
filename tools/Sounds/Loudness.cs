namespace Quillet.Tools.Sounds;

/// <summary>How loud a sound seems (ITU-R BS.1770): the ear hears high tones louder than low ones, and adds up over a while.</summary>
internal static class Loudness
{
    /// <summary>The loudest fifth of a second, in LUFS, however long it rings; a click is as loud as its peak.</summary>
    public static double OfEffect(Wave wave) => Math.Max(Blocks(wave, 0.2).Max(), 20 * Math.Log10(wave.Peak + 1e-9) - 10);

    /// <summary>The whole piece, without its quiet moments, in LUFS.</summary>
    public static double OfMusic(Wave wave)
    {
        var blocks = Blocks(wave, 0.4).Where(b => b > -70).ToList();
        if (blocks.Count == 0) return -100;
        var gate = Mean(blocks) - 10;
        return Mean([.. blocks.Where(b => b > gate)]);
    }

    private static double Mean(List<double> blocks) => 10 * Math.Log10(blocks.Average(b => Math.Pow(10, b / 10)));

    private static IEnumerable<double> Blocks(Wave wave, double seconds)
    {
        var weighted = wave.Channels.Select(Weighted).ToArray();
        var size = (int)(seconds * Wave.SampleRate);
        for (var start = 0; start == 0 || start + size <= wave.Length; start += size / 4)
        {
            var power = 0.0;
            foreach (var channel in weighted)
            {
                for (var i = start; i < Math.Min(start + size, channel.Length); i++) power += channel[i] * channel[i];
            }
            // One channel is heard from both speakers.
            yield return -0.691 + 10 * Math.Log10(power / size * (weighted.Length == 1 ? 2 : 1) + 1e-12);
        }
    }

    private static double[] Weighted(float[] samples) => Filter(
        Filter([.. samples.Select(s => (double)s)], 1.5308412300503478, -2.6509799951547297, 1.169079079921587, -1.6636551132560204, 0.7125954280732254),
        1, -2, 1, -1.9891696736297957, 0.9891990357870394);

    private static double[] Filter(double[] x, double b0, double b1, double b2, double a1, double a2)
    {
        var y = new double[x.Length];
        double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        for (var i = 0; i < x.Length; i++)
        {
            y[i] = b0 * x[i] + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
            (x2, x1, y2, y1) = (x1, x[i], y1, y[i]);
        }
        return y;
    }
}
