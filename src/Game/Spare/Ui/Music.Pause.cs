namespace Quillet.Game;

// Stops the music directly.
public sealed partial class Music
{
    /// <summary>Stops the music. <see cref="UnPauseMusic"/> starts it again from the beginning.</summary>
    public void PauseMuisc() => Stage.Audio.Music.Stop();
}
