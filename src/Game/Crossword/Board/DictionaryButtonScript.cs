namespace Quillet.Game;

/// <summary>Opens the meanings of the words that were found.</summary>
public sealed class DictionaryButtonScript : Component
{
    private static readonly PerStage<List<string>> words = new(static () => []);

    /// <summary>The words that can be looked up, in the order in which they were found.</summary>
    public static List<string> m_curDicWords => words.Value;

    public static void InitDictionaryDilog() { }

    /// <summary>There is nothing to look words up in yet.</summary>
    public static bool DictionaryBtnNeedShow() => false;
}
