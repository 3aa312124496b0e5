namespace Quillet.Game;

/// <summary>Restarts the newest level if an update of the game has replaced its board.</summary>
public static class ReplacedBoard
{
    /// <summary>
    /// Deletes the progress on the level's old board and returns it; empty if the board wasn't replaced. The player still gets the coins for bonus words
    /// that were found on the old board.
    /// </summary>
    public static string[] TakeProgress(LevelData level)
    {
        var answers = level.gameLevelData.answerList;
        var board = string.Join(' ', answers);
        var savedBoard = UPlayerPrefs.GetString(PrefKeys.Level_Board);
        var progress = level.LevelProgress;
        if (savedBoard == board) return [];
        UPlayerPrefs.SetString(PrefKeys.Level_Board, board);
        if (progress.Length == 0) return [];

        // Older versions didn't save which board the progress belongs to. Compare the lengths of the words instead.
        var isFromOlderVersion = savedBoard == "";
        var hasSameLengths = progress.Select(static word => word.Length).SequenceEqual(answers.Select(static word => word.Length));
        if (isFromOlderVersion && hasSameLengths) return [];

        // In older versions, the game could be closed between the last word and the win. Such a level stays complete, so that the player still wins
        // it.
        var isComplete = isFromOlderVersion && progress.All(static word => word.All(static letter => letter == ClassicGame.ShownLetter));
        level.LevelProgress = isComplete ? [.. answers.Select(static word => new string(ClassicGame.ShownLetter, word.Length))] : [];
        KeepBonusWords(PrefKeys.Extra_prefix + level.Mode.PrefKeySuffix);
        return progress;
    }

    /// <summary>Counts the bonus words of the old board for the win, and removes them from the list of the new one.</summary>
    private static void KeepBonusWords(string storageKey)
    {
        if (Data.PlayerData.GetExtraWords(storageKey) is not { } bonusWords) return;
        Data.PlayerData.ExtraProgress += bonusWords.Count;
        Data.PlayerData.SetExtraWords(storageKey, null);
    }
}
