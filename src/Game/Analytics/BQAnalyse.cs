namespace Quillet.Game;

/// <summary>Reports for those who make the levels. They go nowhere yet.</summary>
public static class BQAnalyse
{
    public static void PostUserWordListData(List<string> wordList, string word) { }
}
