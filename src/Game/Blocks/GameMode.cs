namespace Quillet.Game.Blocks;

/// <summary>The endless game, and the kinds of targets of levels. The numbers are those of <see cref="BlockJourneyLevel_Data.target"/>.</summary>
public enum GameModeType { Normal, Journey_CollectProp, Journey_AchieveScore, Journey_EraseCellsCount }

/// <summary>Decides when a game of blocks is won or lost, and which pieces the player gets.</summary>
public abstract class GameMode(GameManager game)
{
    protected GameManager Game => game;

    public abstract GameModeType ModeType { get; }

    /// <summary>The key of the preference in which a game is saved.</summary>
    public abstract string ArchiveKey { get; }

    /// <summary>How much of the target is reached, from 0 to 1.</summary>
    public virtual double Progress => 0;

    public virtual bool IsGameSuccess() => false;
    public virtual bool IsGameFailed() => !game.CheckCanPlace();

    /// <summary>Whether the game can still be won, or continued if it is endless, after a bomb has cleared the board.</summary>
    public virtual bool CanPlayOn => true;

    /// <summary>Whether the level's configuration contains the pieces.</summary>
    public virtual bool HasFixedPieces => false;

    /// <summary>The colour of all pieces, or null if each has its own.</summary>
    public virtual int? PieceColor => null;

    public virtual IReadOnlyList<PuzzleData> GeneratePuzzles(PuzzleGeneratorD generator) => generator.GetNextRoundPuzzles();
    public virtual void AfterGeneratePuzzles() { }

    public virtual void OnPuzzleItemPlaced(EraseInfo erased, bool isRotated) { }
    public virtual void OnEraseAll(EraseInfo erased) { }

    /// <summary>Returns the mode's part of a saved game.</summary>
    public virtual string Archive() => "";

    /// <summary>Loads the progress of a saved game. Returns false if the text is invalid.</summary>
    public virtual bool DeserializeProgress(string text) => true;
}

/// <summary>The endless game.</summary>
public sealed class GameMode_Normal(GameManager game) : GameMode(game)
{
    public override GameModeType ModeType => GameModeType.Normal;
    public override string ArchiveKey => PrefKeys.ArchiveKey_Normal;
}
