namespace Quillet.Tools.Words;

/// <summary>Compares words by their letters. Letters are sorted alphabetically, so that anagrams are equal.</summary>
public static class Spelling
{
    public static string SortLetters(string letters) => string.Concat(letters.Order());

    /// <summary>Whether the letters spell the word, using each letter once. Both must be sorted.</summary>
    public static bool CanSpell(string letters, string word)
    {
        var next = 0;
        foreach (var letter in letters)
            if (next < word.Length && letter == word[next]) next++;
        return next == word.Length;
    }

    /// <summary>Returns all sequences of three or more neighbouring letters on the wheel, clockwise and anticlockwise.</summary>
    public static IEnumerable<string> GetWordsAroundWheel(string letters) =>
        from circle in new[] { letters + letters, string.Concat((letters + letters).Reverse()) }
        from start in Enumerable.Range(0, letters.Length)
        from length in Enumerable.Range(3, letters.Length - 2)
        select circle.Substring(start, length);
}
