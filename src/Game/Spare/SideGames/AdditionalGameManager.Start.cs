namespace Quillet.Game.SideGames;

// When players can start with this week's puzzle game.
public sealed partial class AdditionalGameManager
{
    /// <summary>Whether the puzzle game is open to new players. This ends one minute before the game closes.</summary>
    public bool IsInStartUpTime => activity?.Time.IsInStartupTime(Activities.ServerTime) == true;
}
