namespace Quillet.Tools.Sounds;

/// <summary>Measures perceived loudness in LUFS, as defined by ITU-R BS.1770.</summary>
internal static class Loudness
{
    /// <summary>Returns the loudness of the loudest fifth of a second. For clicks, which are shorter, the peak counts.</summary>
    public static double MeasureEffect(Wave wave) => Math.Max(MeasureBlocks(wave, 0.2).Max(), 20 * Math.Log10(wave.Peak + 1e-9) - 10);

    /// <summary>Returns the average loudness without quiet passages.</summary>
    public static double MeasureMusic(Wave wave)
    {
        var blocks = MeasureBlocks(wave, 0.4).Where(b => b > -70).ToList();
        if (blocks.Count == 0) return -100;
        var gate = Mean(blocks) - 10;
        return Mean([.. blocks.Where(b => b > gate)]);
    }

    private static double Mean(List<double> blocks) => 10 * Math.Log10(blocks.Average(b => Math.Pow(10, b / 10)));

    private static IEnumerable<double> MeasureBlocks(Wave wave, double seconds)
    {
        var weighted = wave.Channels.Select(ApplyWeighting).ToArray();
        var size = (int)(seconds * Wave.SampleRate);
        for (var start = 0; start == 0 || start + size <= wave.Length; start += size / 4)
        {
            var power = 0.0;
            foreach (var channel in weighted)
            {
                for (var i = start; i < Math.Min(start + size, channel.Length); i++) power += channel[i] * channel[i];
            }
            // Mono sounds are played by both speakers.
            var speakersPerChannel = weighted.Length == 1 ? 2 : 1;
            yield return -0.691 + 10 * Math.Log10(power / size * speakersPerChannel + 1e-12);
        }
    }

    /// <summary>Applies the K-weighting of BS.1770: a high shelf and a high-pass filter, for a sample rate of 44.1 kHz.</summary>
    private static double[] ApplyWeighting(float[] samples) => ApplyFilter(
        ApplyFilter([.. samples.Select(s => (double)s)], 1.5308412300503478, -2.6509799951547297, 1.169079079921587, -1.6636551132560204, 0.7125954280732254),
        1, -2, 1, -1.9891696736297957, 0.9891990357870394);

    /// <summary>A biquad filter with the usual names for its coefficients.</summary>
    private static double[] ApplyFilter(double[] x, double b0, double b1, double b2, double a1, double a2)
    {
        var y = new double[x.Length];
        double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        for (var i = 0; i < x.Length; i++)
        {
            y[i] = b0 * x[i] + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
            x2 = x1;
            x1 = x[i];
            y2 = y1;
            y1 = y[i];
        }
        return y;
    }
}
