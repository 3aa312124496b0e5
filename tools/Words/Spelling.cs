namespace Quillet.Tools.Words;

/// <summary>Letters without their order. Sorted, they are the same for all words of one wheel.</summary>
public static class Spelling
{
    public static string Sorted(string letters) => string.Concat(letters.Order());

    /// <summary>Whether the sorted letters hold the sorted word, each letter used once.</summary>
    public static bool CanSpell(string letters, string word)
    {
        var next = 0;
        foreach (var letter in letters)
            if (next < word.Length && letter == word[next]) next++;
        return next == word.Length;
    }

    /// <summary>Every row of three or more letters that can be read round the wheel, either way.</summary>
    public static IEnumerable<string> GetWordsAroundWheel(string letters) =>
        from way in new[] { letters + letters, string.Concat((letters + letters).Reverse()) }
        from start in Enumerable.Range(0, letters.Length)
        from length in Enumerable.Range(3, letters.Length - 2)
        select way.Substring(start, length);
}
