namespace Quillet.Game;

// The report of a score.
public static partial class FBAppEvents
{
    public static void GameComplete(int score) => Log("game_played", "score", $"{score}");
}
