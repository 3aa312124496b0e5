/*
 * Tests playback, fades and durations with sound output disabled. What would be heard is observed
 * through the Played event, whose paths are collected in a list. xUnit creates the class anew for
 * each case, so no volume or music carries over, and fades move only when Update is called.
 */
namespace Quillet.Tests;

public sealed class AudioTests : IDisposable
{
    private readonly string file = Path.GetTempFileName();
    private readonly Audio audio = new(enabled: false);
    private readonly List<string> played = [];

    public AudioTests() => audio.Played += (path, _) => played.Add(path);

    public void Dispose()
    {
        audio.Dispose();
        File.Delete(file);
    }

    [Fact]
    public void PlayedIsRaisedWithoutASoundDevice()
    {
        Assert.True(audio.IsSilent);
        audio.Preload(["coin"]);
        audio.Play("coin", pitch: 1.2f);
        audio.IsMuted = true;
        audio.Play("coin");
        audio.LoopingEffect.Play("wheel");
        audio.Music.Play("calm");
        // Preloading isn't reported, but the coin played while muted is.
        Assert.Equal(["coin", "coin", "wheel", "calm"], played);
        Assert.True(audio.Music.IsPlaying);
    }

    [Fact]
    public void ResumeOnlyContinuesPausedMusic()
    {
        var music = audio.Music;
        music.Resume();
        Assert.False(music.IsPlaying);
        music.Play("calm");
        music.Pause();
        Assert.False(music.IsPlaying);
        music.Resume();
        Assert.True(music.IsPlaying);
        music.Pause();
        music.Stop();
        music.Resume();
        Assert.False(music.IsPlaying);
        // Two of the resumes came after Play, yet the path is listed once: resuming doesn't raise
        // Played.
        Assert.Equal(["calm"], played);
    }

    [Theory]
    [InlineData(0, 0.1f, 0.875f)]
    [InlineData(0, 0.4f, 0.5f)]
    [InlineData(4, 0.1f, 1f)]
    [InlineData(4, 0.2f, 0.75f)]
    [InlineData(4, 0.7f, 0.25f)]
    [InlineData(4, 0.81f, 0f)]
    [InlineData(0, 9f, 0f)]
    public void FadesAdvanceWithTheFrames(int steps, float seconds, float volume)
    {
        // Fades from 1 to 0 in 0.8 seconds. With 0 steps the change is smooth: 0.1 seconds give 1
        // - 0.125 = 0.875. With 4 steps only finished steps count: 0.7 seconds are 3.5 steps, so 3
        // are taken and 0.25 is left.
        audio.Music.FadeTo(0, 0.8f, steps);
        for (var i = 0; i < 10; i++) audio.Update(seconds / 10);
        Assert.Equal(volume, audio.Music.Volume, 0.001f);
        Assert.Equal(seconds < 0.8f, audio.Music.IsFading);

        // Setting the volume ends a running fade, or the next update would change it again.
        audio.Music.Volume = 0.9f;
        audio.Update(1);
        Assert.Equal(0.9f, audio.Music.Volume);
    }

    [Fact]
    public void DurationIsReadFromTheFile()
    {
        byte[] start = [.. "OggS"u8, .. new byte[24], 1, .. "vorbis"u8, .. new byte[5], .. BitConverter.GetBytes(44100), .. new byte[100_000]];
        // The last page holds the position in samples: 66150 at a rate of 44100 makes 1.5 seconds.
        byte[] end = [.. "OggS"u8, 0, 4, .. BitConverter.GetBytes(44100L * 3 / 2), .. new byte[500]];
        File.WriteAllBytes(file, [.. start, .. end]);
        Assert.Equal(1.5f, audio.GetDuration(file));
        Assert.Equal(0, audio.GetDuration("none"));
        File.WriteAllText(file + "2", "no sound");
        Assert.Equal(0, audio.GetDuration(file + "2"));
        File.Delete(file + "2");
    }
}
