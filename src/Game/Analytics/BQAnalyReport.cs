namespace Quillet.Game;

public static class BQAnalyReport
{
    public static void PostUserInitialValue() { }
    public static void PostUserActiveNEW() { }
}
