using System.Diagnostics;

namespace Quillet.Tools.Sounds;

/// <summary>Where notes become sound: FluidSynth plays them, oggenc packs them.</summary>
internal sealed class Studio : IDisposable
{
    private const string Font = "/usr/share/sounds/sf2/FluidR3_GM.sf2";
    private readonly string _folder = Directory.CreateTempSubdirectory("sounds").FullName;

    /// <summary>Records every part for itself and mixes them at their levels, as <paramref name="loudness"/> hears them.</summary>
    /// <param name="echo">Size and strength of the room, 0 to 1.</param>
    public Wave Play(IEnumerable<Part> parts, double seconds, double echo, Func<Wave, double> loudness) =>
        Wave.Mix(parts.AsParallel().AsOrdered().Select(part =>
        {
            var wave = Record(part, seconds, echo);
            return wave.Louder(part.Gain - 20 - loudness(wave));
        }));

    private Wave Record(Part part, double seconds, double echo)
    {
        var path = Path.Combine(_folder, Guid.NewGuid().ToString("N"));
        File.WriteAllBytes(path + ".mid", Midi.Write(part, seconds));
        Run("fluidsynth", "-niq", "-g", "0.4", "-r", $"{Wave.SampleRate}", "-O", "float", "-T", "wav", "-F", path + ".wav",
            "-o", "synth.dynamic-sample-loading=1", "-o", "synth.chorus.active=0", "-o", "synth.reverb.damp=0.3",
            "-o", FormattableString.Invariant($"synth.reverb.room-size={echo}"),
            "-o", FormattableString.Invariant($"synth.reverb.level={echo}"), Font, path + ".mid");
        return Wave.Read(path + ".wav");
    }

    public void Pack(Wave wave, string path, double quality)
    {
        var source = Path.Combine(_folder, Guid.NewGuid().ToString("N") + ".wav");
        wave.Write(source);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // A fixed serial number: the same notes give the same file.
        Run("oggenc", "-Q", "--serial", "1", "-q", FormattableString.Invariant($"{quality}"), "-o", path, source);
    }

    public void Dispose() => Directory.Delete(_folder, true);

    private static void Run(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true, RedirectStandardOutput = true })!;
        process.OutputDataReceived += (_, _) => { };
        process.BeginOutputReadLine();
        var errors = process.StandardError.ReadToEnd();
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException($"{program} failed: {errors}");
    }
}
