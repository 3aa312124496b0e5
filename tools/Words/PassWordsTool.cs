namespace Quillet.Tools.Words;

/// <summary>Generates the list of words from which the service creates passphrases: short, common words, none of them with an added S.</summary>
internal static class PassWordsTool
{
    private const int MinLength = 4, MaxLength = 6, MaxGrade = 40, LineWidth = 110;

    public static int Run(string[] _)
    {
        var lexicon = new Lexicon(Path.Combine("tools", "Words"));
        var words = lexicon.AnswerWords
            .Where(word => word.Length is >= MinLength and <= MaxLength && lexicon.GetGrade(word) <= MaxGrade)
            .Where(word => !lexicon.HasAddedS(word) && !lexicon.IsRude(word))
            .Order(StringComparer.Ordinal).ToArray();
        var lines = new List<string> { "" };
        foreach (var word in words)
        {
            if (lines[^1].Length + word.Length >= LineWidth) lines.Add(word);
            else lines[^1] = $"{lines[^1]} {word}".TrimStart();
        }
        var path = Path.Combine("content", "service", "words.txt");
        File.WriteAllLines(path, lines);
        Console.WriteLine($"{path}: {words.Length} words");
        return 0;
    }
}
