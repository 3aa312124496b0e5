namespace Quillet.Game.SideGames;

/// <summary>The texts of the final page, which opens when the player has won all levels, or when the game has closed.</summary>
public sealed record UITileGameAllLevelFinishParams(string Title, string Description)
{
    public static readonly UITileGameAllLevelFinishParams TimeIsUp = new("Time's up!", "This week's game is over.\r\nThe next one waits on the map.");

    /// <summary>Creates the texts for a player who has won all levels.</summary>
    public static UITileGameAllLevelFinishParams CreateFinished(SideGame game)
    {
        var description = game.EndTextId is { } textId ? LanguageManager.Get(textId) : "You have won every level!\r\nMore are on their way.";
        return new("Journey finished!", description);
    }
}
