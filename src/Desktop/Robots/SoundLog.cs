using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>Writes down what is heard when and where, so that "tools/check mix FILE" can tell what is too loud together.</summary>
internal sealed class SoundLog : IDisposable
{
    private readonly StreamWriter file;
    private string scene = "", music = "", loop = "";

    public SoundLog(string path)
    {
        file = new StreamWriter(path, append: true);
        Stage.Audio.Played += HearOnce;
    }

    /// <summary>Music and the lasting sound go on from frame to frame.</summary>
    public void Update()
    {
        Tell("scene", ref scene, Stage.Scenes.Active);
        Tell("music", ref music, Heard(Stage.Audio.Music));
        Tell("loop", ref loop, Heard(Stage.Audio.LoopingEffect));
    }

    public void Dispose()
    {
        Write("scene", "");
        file.Dispose();
    }

    private void HearOnce(string path, float volume)
    {
        if (volume > 0 && path != Stage.Audio.Music.Path && path != Stage.Audio.LoopingEffect.Path) Write("sound", $"{Name(path)}\t{volume}");
    }

    private static string Heard(Track track) => track is { IsPlaying: true, Path: { } path } ? $"{Name(path)}\t{track.Volume}" : "";

    private static string Name(string path) => Path.ChangeExtension(Path.GetRelativePath(Stage.Bundles.Root, path), null).Replace('\\', '/');

    private void Tell(string what, ref string last, string now)
    {
        if (last != now) Write(what, last = now);
    }

    private void Write(string what, string now) => file.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Stage.Clock.RealTime:0.000}\t{what}\t{now}"));
}
