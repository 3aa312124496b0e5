using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>Writes to a file when each sound is played. The command "tools/check mix FILE" then finds sounds that are too loud together.</summary>
internal sealed class SoundLog : IDisposable
{
    private readonly StreamWriter file;
    private string lastScene = "";
    private string lastMusic = "";
    private string lastLoop = "";

    public SoundLog(string path)
    {
        file = new StreamWriter(path, append: true);
        Stage.Audio.Played += OnPlayed;
    }

    /// <summary>Records changes of the scene, the music and the looping sound. Must be called in each frame.</summary>
    public void Update()
    {
        WriteIfChanged("scene", ref lastScene, Stage.Scenes.Active);
        WriteIfChanged("music", ref lastMusic, Describe(Stage.Audio.Music));
        WriteIfChanged("loop", ref lastLoop, Describe(Stage.Audio.LoopingEffect));
    }

    public void Dispose()
    {
        Write("scene", "");
        file.Dispose();
    }

    private void OnPlayed(string path, float volume)
    {
        if (volume > 0 && path != Stage.Audio.Music.Path && path != Stage.Audio.LoopingEffect.Path) Write("sound", $"{GetName(path)}\t{volume}");
    }

    private static string Describe(Track track) => track is { IsPlaying: true, Path: { } path } ? $"{GetName(path)}\t{track.Volume}" : "";

    private static string GetName(string path) => Path.ChangeExtension(Path.GetRelativePath(Stage.Bundles.Root, path), null).Replace('\\', '/');

    private void WriteIfChanged(string kind, ref string lastValue, string value)
    {
        if (lastValue == value) return;
        lastValue = value;
        Write(kind, value);
    }

    private void Write(string kind, string value) =>
        file.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Stage.Clock.RealTime:0.000}\t{kind}\t{value}"));
}
