namespace Quillet.Game.SideGames;

/// <summary>The texts of the page that opens when all levels are won or the week is over.</summary>
public sealed record UITileGameAllLevelFinishParams(string Title, string Description)
{
    public static readonly UITileGameAllLevelFinishParams TimeIsUp = new("Time's up!", "This week's game is over.\r\nThe next one waits on the map.");

    public static UITileGameAllLevelFinishParams CreateFinished(SideGame game) => new("Journey finished!", game.EndTextId is { } text
        ? LanguageManager.Get(text)
        : "You have won every level!\r\nMore are on their way.");
}
