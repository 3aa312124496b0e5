namespace Quillet.Game.Blocks;

/// <summary>The endless game, and the kinds of targets that levels can have. <see cref="BlockJourneyLevel_Data.target"/> contains these numbers.</summary>
public enum GameModeType { Normal, Journey_CollectProp, Journey_AchieveScore, Journey_EraseCellsCount }

/// <summary>Decides when a game of the block puzzle is won or lost, and which pieces the player gets.</summary>
public abstract class GameMode(GameManager game)
{
    protected GameManager Game => game;

    public abstract GameModeType ModeType { get; }

    /// <summary>The key for a saved game of this mode. Only the endless game is saved, see <see cref="EndlessGameStore"/>.</summary>
    public abstract string ArchiveKey { get; }

    /// <summary>How much of the level's target the player has reached, from 0 to 1.</summary>
    public virtual double Progress => 0;

    public virtual bool IsGameSuccess() => false;
    public virtual bool IsGameFailed() => !game.CheckCanPlace();

    /// <summary>Whether it makes sense to clear the board with a bomb: the player can still win the level, or the game is endless.</summary>
    public virtual bool CanPlayOn => true;

    /// <summary>Whether the configuration of the level defines all pieces that the player gets.</summary>
    public virtual bool HasFixedPieces => false;

    /// <summary>The colour that all pieces have, or null if each piece has a different colour.</summary>
    public virtual int? PieceColor => null;

    public virtual IReadOnlyList<PuzzleData> GeneratePuzzles(PuzzleGeneratorD generator) => generator.GetNextRoundPuzzles();
    public virtual void AfterGeneratePuzzles() { }

    public virtual void OnPuzzleItemPlaced(EraseInfo erased, bool isRotated) { }
    public virtual void OnEraseAll(EraseInfo erased) { }

    /// <summary>Returns the part of a saved game that belongs to this mode.</summary>
    public virtual string Archive() => "";

    /// <summary>Loads the player's progress from a saved game into a new mode. Returns false if the text is invalid.</summary>
    public virtual bool DeserializeProgress(string text) => true;
}

/// <summary>The endless game.</summary>
public sealed class GameMode_Normal(GameManager game) : GameMode(game)
{
    public override GameModeType ModeType => GameModeType.Normal;
    public override string ArchiveKey => PrefKeys.ArchiveKey_Normal;
}
