using System.Diagnostics;

namespace Quillet.Tools.Sounds;

/// <summary>Turns notes into sound files with FluidSynth and oggenc.</summary>
internal sealed class Studio : IDisposable
{
    private const string SoundFont = "/usr/share/sounds/sf2/FluidR3_GM.sf2";
    private readonly string folder = Directory.CreateTempSubdirectory("sounds").FullName;

    /// <summary>Renders each part separately and mixes them.</summary>
    /// <param name="reverb">Room size and level of the reverb, from 0 to 1.</param>
    /// <param name="measureLoudness">Measures the parts, so that they are mixed at the levels given by their gain.</param>
    public Wave Play(IEnumerable<Part> parts, double seconds, double reverb, Func<Wave, double> measureLoudness) =>
        Wave.Mix(parts.AsParallel().AsOrdered().Select(part =>
        {
            var wave = Render(part, seconds, reverb);
            return wave.Amplify(part.Gain - 20 - measureLoudness(wave));
        }));

    private Wave Render(Part part, double seconds, double reverb)
    {
        var path = Path.Combine(folder, Guid.NewGuid().ToString("N"));
        File.WriteAllBytes(path + ".mid", Midi.Write(part, seconds));
        Run("fluidsynth", "-niq", "-g", "0.4", "-r", $"{Wave.SampleRate}", "-O", "float", "-T", "wav", "-F", path + ".wav",
            "-o", "synth.dynamic-sample-loading=1", "-o", "synth.chorus.active=0", "-o", "synth.reverb.damp=0.3",
            "-o", FormattableString.Invariant($"synth.reverb.room-size={reverb}"),
            "-o", FormattableString.Invariant($"synth.reverb.level={reverb}"), SoundFont, path + ".mid");
        return Wave.Read(path + ".wav");
    }

    /// <summary>Writes a sound as an Ogg Vorbis file.</summary>
    /// <param name="quality">From -1 to 10.</param>
    public void Pack(Wave wave, string path, double quality)
    {
        var source = Path.Combine(folder, Guid.NewGuid().ToString("N") + ".wav");
        wave.Write(source);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // With a fixed serial number, the same notes always produce the same file.
        Run("oggenc", "-Q", "--serial", "1", "-q", FormattableString.Invariant($"{quality}"), "-o", path, source);
    }

    public void Dispose() => Directory.Delete(folder, true);

    private static void Run(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true, RedirectStandardOutput = true })!;
        // The output must be read, or the program would wait when its buffer is full.
        process.OutputDataReceived += (_, _) => { };
        process.BeginOutputReadLine();
        var errors = process.StandardError.ReadToEnd();
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException($"{program} failed: {errors}");
    }
}
