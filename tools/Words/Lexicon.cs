namespace Quillet.Tools.Words;

/// <summary>What the word sources know: how common a word is, which words may stand in a grid, which in the bonus lists.</summary>
public sealed class Lexicon
{
    public const int Shortest = 3, Longest = 7;

    /// <summary>The grade from which on most players have never met a word.</summary>
    public const int Rare = 60;

    private readonly Dictionary<string, int> grades = [];
    private readonly Dictionary<string, string> singulars = [];
    private readonly HashSet<string> rude;

    /// <summary>Words that a player from ten years up knows and likes to find.</summary>
    public IReadOnlySet<string> Answers { get; }

    /// <summary>Every word that a swipe may earn something with.</summary>
    public IReadOnlySet<string> Bonus { get; }

    public IReadOnlySet<string> Refused { get; }

    public Lexicon(string folder)
    {
        var grade = 0;
        foreach (var line in File.ReadLines(Path.Combine(folder, "graded.txt")))
            if (line.StartsWith('#')) grade = int.Parse(line[1..]);
            else foreach (var word in line.Split(' ')) grades[word] = grade;
        foreach (var word in grades.Keys)
            if (FindSingular(word) is { } singular) singulars[word] = singular;
        Answers = Read(folder, "answers.txt");
        Refused = Read(folder, "refused.txt").Select(Turned).ToHashSet();
        rude = Read(folder, "rude.txt");
        Bonus = grades.Keys.Concat(Answers).Concat(Read(folder, "extra.txt")).Where(word => !Refused.Contains(word)).ToHashSet();
    }

    /// <summary>From 10, known to every child, to 70, met in crosswords only. What no list grades counts as 50.</summary>
    public int GetGrade(string word) => grades.GetValueOrDefault(word, 50);

    /// <summary>A word that no wheel may seem to say.</summary>
    public bool IsRude(string word) => Refused.Contains(word) || rude.Contains(word);

    /// <summary>A word that is only another one with an S: many trees, or what someone runs.</summary>
    public bool IsPlural(string word) => singulars.ContainsKey(word);

    /// <summary>The word that this one is the plural of, if any.</summary>
    public string? Singular(string word) => singulars.GetValueOrDefault(word);

    private string? FindSingular(string word)
    {
        if (word.Length < 4 || word[^1] != 's' || word.EndsWith("ss") || word is "news" or "lens" or "does" or "thus") return null;
        string?[] stems = [word[..^1], word.EndsWith("es") ? word[..^2] : null, word.EndsWith("ies") ? word[..^3] + "y" : null];
        return stems.FirstOrDefault(stem => stem is { Length: > 2 } && grades.TryGetValue(stem, out var grade) && grade < Rare);
    }

    private static HashSet<string> Read(string folder, string name) =>
        File.ReadLines(Path.Combine(folder, name)).Where(line => !line.StartsWith('#'))
            .SelectMany(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToHashSet();

    private static string Turned(string word) => string.Concat(word.Select(c => (char)('a' + (c - 'a' + 13) % 26)));
}
