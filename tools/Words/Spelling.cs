namespace Quillet.Tools.Words;

/// <summary>Letters without their order. Sorted, they are the same for all words of one wheel.</summary>
public static class Spelling
{
    public static string Sorted(string letters) => string.Concat(letters.Order());

    /// <summary>Whether the sorted letters hold the sorted word, each letter used once.</summary>
    public static bool Holds(string letters, string word)
    {
        var next = 0;
        foreach (var letter in letters)
            if (next < word.Length && letter == word[next]) next++;
        return next == word.Length;
    }
}
