namespace Quillet.Game.SideGames;

/// <summary>The questions that the game asks after a loss, or before the player leaves a level.</summary>
public enum SlotFullPageMode
{
    /// <summary>After a lost tile game that the player can continue with a helper such as undo.</summary>
    NormalFailed,

    /// <summary>Not used.</summary>
    MajiangFailed,

    /// <summary>After a lost tile game or game of pairs that the player can continue for coins.</summary>
    Failed,

    /// <summary>Before the player leaves a level.</summary>
    GoBack,

    /// <summary>After a lost memory game.</summary>
    RepeatPlay,

    /// <summary>After a lost game of pairs that the player can continue with a magnet.</summary>
    UseMagnet,

    /// <summary>After a lost bowl game, if the tray is full.</summary>
    Tile3D,

    /// <summary>Before the player leaves a level of the bowl game.</summary>
    GoBack3D,

    /// <summary>After a lost bowl game, if the time is up.</summary>
    Tile3DTimeup,

    /// <summary>After a lost block game.</summary>
    BlockFailed,

    /// <summary>For a game that doesn't exist yet.</summary>
    Jam3DFailed,
}
