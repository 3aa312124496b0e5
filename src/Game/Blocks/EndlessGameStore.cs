namespace Quillet.Game.Blocks;

/// <summary>Stores the endless game, so that the player can continue it later, and the player's best score.</summary>
public static class EndlessGameStore
{
    public static int BestScore => UPlayerPrefs.GetInt(PrefKeys.BlockBestScore);

    /// <summary>The saved game from <see cref="GameManager.Archive"/>, or empty if there is none.</summary>
    public static string SavedGame => UPlayerPrefs.GetString(PrefKeys.ArchiveKey_Normal);

    /// <summary>Saves a game and the best score. If the game has ended, deletes the saved game.</summary>
    public static void Save(GameManager game)
    {
        UPlayerPrefs.SetString(PrefKeys.ArchiveKey_Normal, game.GameStart ? game.Archive() : "");
        if (game.CurrentScore > BestScore) UPlayerPrefs.SetInt(PrefKeys.BlockBestScore, game.CurrentScore);
    }
}
