namespace Quillet.Game.Blocks;

public enum GameModeType { Normal, Journey_CollectProp, Journey_AchieveScore, Journey_EraseCellsCount }

/// <summary>What a game of blocks is about: when it is won and lost, and which pieces come.</summary>
public abstract class GameMode(GameManager game)
{
    protected GameManager Game => game;

    public abstract GameModeType ModeType { get; }
    /// <summary>Under which name a game is kept.</summary>
    public abstract string ARCHIVE_KEY { get; }

    /// <summary>How far it is, from 0 to 1.</summary>
    public virtual double Progress => 0;
    public virtual bool IsGameSuccess() => false;
    public virtual bool IsGameFailed() => !game.CheckCanPlace();
    /// <summary>Whether it can still be won, or go on, from an empty board.</summary>
    public virtual bool CanPlayOn => true;

    /// <summary>Whether the level says which pieces come.</summary>
    public virtual bool HasFixedPieces => false;
    /// <summary>The colour of all pieces, where they have one.</summary>
    public virtual int? PieceColor => null;
    public virtual IReadOnlyList<PuzzleData> GeneratePuzzles(PuzzleGeneratorD generator) => generator.GetNextRoundPuzzles();
    public virtual void AfterGeneratePuzzles() { }

    public virtual void OnPuzzleItemPlaced(EraseInfo erased, bool turned) { }
    public virtual void OnEraseAll(EraseInfo erased) { }

    /// <summary>What a kept game adds to board, pieces and points.</summary>
    public virtual string Archive() => "";
    public virtual bool DeserializeProgress(string text) => true;
}

/// <summary>The endless game.</summary>
public sealed class GameMode_Normal(GameManager game) : GameMode(game)
{
    public override GameModeType ModeType => GameModeType.Normal;
    public override string ARCHIVE_KEY => PrefKeys.ArchiveKey_Normal;
}
