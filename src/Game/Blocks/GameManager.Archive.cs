namespace Quillet.Game.Blocks;

// Saves and restores a game.
public sealed partial class GameManager
{
    /// <summary>
    /// Returns the complete state of the game as one line of text. <see cref="LoadArchive"/> restores it. Nothing can be appended, because a text with more
    /// parts is taken for a level.
    /// </summary>
    public string Archive() =>
        $"{ChessboardData.Serialize()}|{PuzzlesRootData.Serialize()}|{PuzzleHolderData.Serialize()}|{BaseData.Serialize()}"
            + $"|{HasPlacedPiece}|{CurrentGameMode.Archive()}";

    /// <summary>Restores a saved game. If the text is invalid, returns false and leaves the board empty.</summary>
    public bool LoadArchive(string archive)
    {
        if (!TryRestore(archive.Split('|')))
        {
            if (archive != "") Log.Warn("GameManager.LoadArchive: invalid archiveString -- " + archive);
            Reset();
            return false;
        }
        GameStart = true;
        UpdateFittingPieces();
        FinishGameOrDeal();
        return true;
    }

    /// <summary>Restores a saved game from its parts, which are in the order of <see cref="Archive"/>. Returns false if any part is invalid.</summary>
    private bool TryRestore(string[] parts)
    {
        if (parts is not [var board, var pieces, var heldPiece, var score, var hasPlacedPiece, .. var modeParts]) return false;
        // The saved game of a level also contains the level's number and the player's progress.
        var isLevel = modeParts.Length > 1;
        var mode = isLevel ? CreateLevelMode(modeParts[0]) : new GameMode_Normal(this);
        if (mode is null || GameBaseData.Deserialize(score) is not { } baseData) return false;
        CurrentGameMode = mode;
        BaseData = baseData;
        HasPlacedPiece = hasPlacedPiece == bool.TrueString;
        return ChessboardData.Deserialize(board)
            && PuzzlesRootData.Deserialize(pieces, Tables.Puzzles, Random, mode.PieceColor)
            && PuzzleHolderData.Deserialize(heldPiece, Tables.Puzzles)
            && (!isLevel || mode.DeserializeProgress(modeParts[1]));
    }

    private GameMode? CreateLevelMode(string levelId) =>
        int.TryParse(levelId, out var id) && Tables.FindLevel(id) is { } row ? GameMode_Journey.Create(this, row) : null;

    private void Reset()
    {
        CurrentGameMode = new GameMode_Normal(this);
        BaseData = new();
        HasPlacedPiece = false;
        ChessboardData.Reset();
        PuzzlesRootData.Reset();
        PuzzleHolderData.PuzzleItemData.SetEmpty();
    }
}
