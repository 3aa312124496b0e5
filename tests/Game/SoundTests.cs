/*
 * Plays effects and music through a Sound and a Music component on one persistent node and checks
 * what reaches the audio of the stage. The constructor listens to Stage.Audio.Played and adds the
 * bare name of each file that starts to played, which the tests compare or count. Music changes
 * with a fade, so tests let time pass between a request and its check.
 */
namespace Quillet.Tests;

/// <summary>Sound effects and background music.</summary>
public sealed class SoundTests : StageTest
{
    /// <summary>Names of the played files, in order.</summary>
    private readonly List<string> played = [];

    private readonly Sound sound;
    private readonly Music music;

    public SoundTests()
    {
        Stage.Audio.Played += (path, _) =>
        {
            // A missing file is noted in Errors instead of thrown, and its name is still added
            // below, so the count stays comparable.
            if (!File.Exists(path)) Errors.Add($"There is no {path}");
            played.Add(Path.GetFileNameWithoutExtension(path));
        };
        var node = Stage.Persistent.Add(new Node());
        sound = node.Add<Sound>();
        music = node.Add<Music>();
        PlayFrame();
    }

    [Fact]
    public void EverySoundAndPieceOfMusicHasAFile()
    {
        foreach (var clip in Enum.GetValues<Sound.Others>()) sound.Play(clip, 1);
        foreach (var clip in Enum.GetValues<Sound.Combo>()) sound.Play(clip, 1);
        foreach (var clip in Enum.GetValues<Sound.Tile>()) sound.Play(clip, 1);
        foreach (var clip in Enum.GetValues<Sound.Block>()) sound.Play(clip, 1);
        sound.PlayButton(Sound.Button.Default);
        foreach (var type in Enum.GetValues<Music.Type>())
        {
            music.Play(type);
            // A piece requested during a fade replaces the one that waits, so each piece needs
            // time to begin. Without the pause some would be skipped and the count would be too
            // low.
            PlayFor(0.7f);
        }
        // The summands follow the calls above: four enums of effects, one button, then the music,
        // 124 in all. A new enum value with its own sound changes its summand.
        Assert.Equal(62 + 12 + 21 + 19 + 1 + 9, played.Count);
    }

    [Fact]
    public void SelectedLettersPlayRisingNotesUpToTheSixth()
    {
        // Ten calls give nine names: 0 letters play nothing, 1 to 6 play their own number, and 7,
        // 8 and 9 stay at "6".
        for (var letters = 0; letters < 10; letters++) sound.PlaySelectLetter(letters);
        Assert.Equal(["1", "2", "3", "4", "5", "6", "6", "6", "6"], played);
    }

    [Fact]
    public void MusicChangesAfterTheOldPieceHasFadedOut()
    {
        music.Play(Music.Type.Menu);
        // Asking again for the piece that already plays must not start it a second time.
        music.Play(Music.Type.Menu);
        Assert.Equal(["Menu"], played);

        // The music changes twice while the old piece fades out, so the one in between is skipped.
        music.Play(Music.Type.Daily);
        PlayFor(0.3f);
        music.Play(Music.Type.Holiday);
        Assert.Equal(["Menu"], played);
        PlayFor(1);
        Assert.Equal(["Menu", "Holiday"], played);
        // The fade lowers the volume, so the new piece must bring it back to full.
        Assert.Equal(1, Stage.Audio.Music.Volume);
    }

    [Fact]
    public void MusicRequestedWhileMutedOrPausedPlaysAfterwards()
    {
        music.Play(Music.Type.Menu);
        music.SetEnabled(false, updateMusic: true);
        sound.SetEnabled(false);
        music.Play(Music.Type.Daily);
        PlayFor(1);
        Assert.False(Stage.Audio.Music.IsPlaying);
        Assert.True(sound.IsMuted());
        Assert.True(Stage.Audio.IsMuted);

        music.SetEnabled(true, updateMusic: true);
        PlayFor(1);
        // Daily was requested while muted and is heard only now. Menu does not start again in
        // between.
        Assert.Equal(["Menu", "Daily"], played);

        music.Pause();
        music.Play(Music.Type.Holiday);
        PlayFor(1);
        Assert.False(Stage.Audio.Music.IsPlaying);
        music.Resume();
        // No frame runs after Resume, so Holiday has to start within that call.
        Assert.Equal(["Menu", "Daily", "Holiday"], played);
    }

    /// <summary>This includes the looping sound of the lucky wheel, which turns until the player stops it.</summary>
    [Fact]
    public void MinimisedWindowPausesMusicAndLoopingSounds()
    {
        music.Play(Music.Type.Menu);
        sound.PlayLooping(Sound.Others.WheelSpin, 1);
        Stage.SetPaused(true);
        Assert.False(Stage.Audio.Music.IsPlaying);
        Assert.False(Stage.Audio.LoopingEffect.IsPlaying);
        Stage.SetPaused(false);
        Assert.True(Stage.Audio.Music.IsPlaying);
        Assert.True(Stage.Audio.LoopingEffect.IsPlaying);
        // Both go on where they were paused. A fresh start would have added their names again.
        Assert.Equal(["Menu", "WheelSpin"], played);
    }
}
