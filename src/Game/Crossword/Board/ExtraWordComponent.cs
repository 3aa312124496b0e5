namespace Quillet.Game;

/// <summary>The words of a level that are none of its answers but count too.</summary>
public sealed class ExtraWordComponent : Component
{
    public const int AlreadyFound = 1, TooShort = 2, New = 3;

    public List<string> ExtraWords { get; } = [];

    public void Init() => ExtraWords.Clear();

    /// <summary>Shows or hides the counter.</summary>
    public void ShowExtraWord(bool show) => Node.Active = show;

    public int CheckIfWordHasFind(string word)
    {
        if (ExtraWords.Contains(word)) return AlreadyFound;
        ExtraWords.Add(word);
        return New;
    }

    public void ChangeExtraCountText() { }
}
