namespace Quillet.Game.SideGames;

/// <summary>The numbers of the puzzle games in tables and reports. They are the values of <see cref="SideGame.PlayMode"/>.</summary>
public static class SideGameId
{
    public const int Tiles = 0;
    public const int Memory = 1;
    public const int Pairs = 2;
    public const int Bowl = 3;
    public const int Blocks = 4;
}
