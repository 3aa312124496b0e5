namespace Quillet.Game;

public sealed class Sound : Component
{
    public enum Others { PanelShow = 25, PanelClose = 26 }

    /// <summary>None while there is nothing to play with.</summary>
    public static Sound? instance => null;

    public void Play(Others clip, float volume) { }
}
