namespace Quillet.Game;

public sealed class Music : Component
{
    public enum Type { None, Menu, Main_0, Main_1, Main_2, Main_3, Daily, Holiday, Tile_Main_Bgm, Tile_Popups_bgm }

    /// <summary>None while there is nothing to play with.</summary>
    public static Music? instance => null;

    public void Play(Type type) { }

    public Type GetMusicTypeByWorld(int world) => Type.Main_0 + world % 4;
}
