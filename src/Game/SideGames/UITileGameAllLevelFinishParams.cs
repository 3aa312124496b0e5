namespace Quillet.Game.SideGames;

/// <summary>What the page at a journey's end says.</summary>
public sealed record UITileGameAllLevelFinishParams(string title, string description)
{
    public static readonly UITileGameAllLevelFinishParams TimeIsUp = new("Time's up!", "This week's game is over.\r\nThe next one waits on the map.");

    public static UITileGameAllLevelFinishParams Finished(SideGame game) => new("Journey Finished!", game.EndText is { } text
        ? LanguageManager.Get(text)
        : "Congrats!\r\nYou've completed the Tile Journey!\r\nMore levels to be discovered...");
}
