namespace Quillet.Tools.Sounds;

/// <summary>A sound with one array of samples (from -1 to 1) for each channel. Its methods return changed copies.</summary>
internal sealed class Wave(float[][] channels)
{
    public const int SampleRate = 44100;

    public float[][] Channels { get; } = channels;
    public int Length => Channels[0].Length;
    public double Seconds => (double)Length / SampleRate;
    public float Peak => Channels.Max(c => c.Length == 0 ? 0 : c.Max(Math.Abs));

    public static Wave Mix(IEnumerable<Wave> waves) => waves.Aggregate((a, b) => new([.. a.Channels.Zip(b.Channels, Sum)]));

    private static float[] Sum(float[] a, float[] b)
    {
        var sum = a.Length > b.Length ? a.ToArray() : [.. b];
        var other = a.Length > b.Length ? b : a;
        for (var i = 0; i < other.Length; i++) sum[i] += other[i];
        return sum;
    }

    public Wave ToMono()
    {
        var sum = new float[Length];
        foreach (var channel in Channels)
        {
            for (var i = 0; i < sum.Length; i++) sum[i] += channel[i] / Channels.Length;
        }
        return new([sum]);
    }

    public Wave Amplify(double decibel) => ChangeSamples((sample, _) => sample * (float)Math.Pow(10, decibel / 20));

    /// <summary>Removes silence at both ends, shortens the sound to the maximum length and fades it out.</summary>
    /// <param name="maxSeconds">The maximum length.</param>
    public Wave Trim(double maxSeconds)
    {
        var peak = Peak;
        var from = Channels.Min(c => Array.FindIndex(c, s => Math.Abs(s) > peak * 0.004f));
        var to = Channels.Max(c => Array.FindLastIndex(c, s => Math.Abs(s) > peak * 0.002f)) + 1;
        if (to == 0) throw new InvalidDataException("The sound is silent");
        from = Math.Max(0, from - SampleRate / 2000);
        var length = Math.Min(to - from, (int)(maxSeconds * SampleRate));
        int fadeIn = SampleRate / 1000, fadeOut = Math.Max(length * 2 / 5, SampleRate / 50);
        return new Wave([.. Channels.Select(c => c[from..(from + length)])]).ChangeSamples((sample, i) =>
            sample * Math.Min(1, (float)i / fadeIn) * GetFadeFactor((float)(length - 1 - i) / fadeOut));
    }

    /// <summary>Cuts a sound to the length of a loop. What rings on after the end is mixed into the beginning, so that the loop has no seam.</summary>
    /// <param name="length">In samples.</param>
    public Wave MakeLoop(int length)
    {
        var loop = Channels.Select(_ => new float[length]).ToArray();
        for (var c = 0; c < loop.Length; c++)
        {
            for (var i = 0; i < Length; i++) loop[c][i % length] += Channels[c][i];
        }
        return new(loop);
    }

    /// <summary>Compresses peaks smoothly so that they stay below the limit, instead of clipping them.</summary>
    public Wave LimitPeaks(float limit)
    {
        var knee = limit * 0.7f;
        return ChangeSamples((sample, _) =>
        {
            var size = Math.Abs(sample);
            return size <= knee ? sample : Math.Sign(sample) * (knee + (limit - knee) * MathF.Tanh((size - knee) / (limit - knee)));
        });
    }

    private static float GetFadeFactor(float x) => x >= 1 ? 1 : (1 - MathF.Cos(MathF.PI * x)) / 2;

    private Wave ChangeSamples(Func<float, int, float> change) => new([.. Channels.Select(c => c.Select(change).ToArray())]);

    /// <summary>Reads a WAV file with 32-bit floating-point samples, as FluidSynth writes it.</summary>
    public static Wave Read(string path)
    {
        using var file = new BinaryReader(File.OpenRead(path));
        // Skips the file's header. After it come chunks, each with a name, its size and its data.
        file.BaseStream.Position = 12;
        var channels = 2;
        while (true)
        {
            var name = new string(file.ReadChars(4));
            var size = file.ReadInt32();
            var next = file.BaseStream.Position + size;
            if (name == "fmt ")
            {
                file.ReadInt16();
                channels = file.ReadInt16();
            }
            if (name == "data")
            {
                var rows = Enumerable.Range(0, channels).Select(_ => new float[size / 4 / channels]).ToArray();
                for (var i = 0; i < rows[0].Length; i++)
                    foreach (var row in rows) row[i] = file.ReadSingle();
                return new(rows);
            }
            file.BaseStream.Position = next;
        }
    }

    /// <summary>Writes a WAV file with 16-bit samples.</summary>
    public void Write(string path)
    {
        using var file = new BinaryWriter(File.Create(path));
        const int bytesPerSample = 2;
        var bytesPerFrame = Channels.Length * bytesPerSample;
        var size = Length * bytesPerFrame;
        file.Write("RIFF"u8);
        file.Write(36 + size);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1); // PCM
        file.Write((short)Channels.Length);
        file.Write(SampleRate);
        file.Write(SampleRate * bytesPerFrame);
        file.Write((short)bytesPerFrame);
        file.Write((short)(8 * bytesPerSample));
        file.Write("data"u8);
        file.Write(size);
        for (var i = 0; i < Length; i++)
            foreach (var channel in Channels) file.Write((short)Math.Clamp(MathF.Round(channel[i] * 32767), -32768, 32767));
    }
}
