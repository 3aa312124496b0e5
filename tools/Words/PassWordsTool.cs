namespace Quillet.Tools.Words;

/// <summary>Makes the list from which the service draws the five words of a player: known to everybody, and spelled as they sound.</summary>
internal static class PassWordsTool
{
    private const int Shortest = 4, Longest = 6, Common = 40, LineWidth = 110;

    public static int Run(string[] _)
    {
        var lexicon = new Lexicon(Path.Combine("tools", "Words"));
        var words = lexicon.Answers
            .Where(word => word.Length is >= Shortest and <= Longest && lexicon.GetGrade(word) <= Common && !lexicon.IsPlural(word) && !lexicon.IsRude(word))
            .Order(StringComparer.Ordinal).ToArray();
        var lines = new List<string> { "" };
        foreach (var word in words)
            if (lines[^1].Length + word.Length >= LineWidth) lines.Add(word);
            else lines[^1] = $"{lines[^1]} {word}".TrimStart();
        var path = Path.Combine("content", "service", "words.txt");
        File.WriteAllLines(path, lines);
        Console.WriteLine($"{path}: {words.Length} words");
        return 0;
    }
}
