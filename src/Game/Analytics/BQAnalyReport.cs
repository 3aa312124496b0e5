namespace Quillet.Game;

public static class BQAnalyReport
{
    public static void PostUserInitialValue() { }
    public static void PostUserActiveNEW() { }
    public static void LevelPass(int result, int seconds, int bonusWords, int shopOpened, int slides, int videos, int moves, int butterflies) { }
    public static void UserPool() { }
    /// <summary>A word that a player misses.</summary>
    public static void InsertBonusWord(string word) { }
}
