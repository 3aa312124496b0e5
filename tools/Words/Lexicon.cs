namespace Quillet.Tools.Words;

/// <summary>The word lists beside this file: how common words are, and which may be answers or bonus words.</summary>
public sealed class Lexicon
{
    /// <summary>The length of words, in letters.</summary>
    public const int MinLength = 3, MaxLength = 7;

    /// <summary>The grade from which most players don't know a word.</summary>
    public const int RareGrade = 60;

    private readonly Dictionary<string, int> grades = [];

    /// <summary>Words with an added S, and the same words without it.</summary>
    private readonly Dictionary<string, string> stems = [];

    private readonly HashSet<string> rudeWords;

    /// <summary>The sorted letters of <see cref="RefusedWords"/>.</summary>
    private readonly HashSet<string> refusedLetters;

    /// <summary>Words that levels may contain: players from the age of ten know them.</summary>
    public IReadOnlySet<string> AnswerWords { get; }

    /// <summary>All words that the game accepts.</summary>
    public IReadOnlySet<string> BonusWords { get; }

    /// <summary>Words that the game never accepts or shows. The file holds them in ROT13.</summary>
    public IReadOnlySet<string> RefusedWords { get; }

    public Lexicon(string folder)
    {
        var grade = 0;
        foreach (var line in File.ReadLines(Path.Combine(folder, "graded.txt")))
        {
            if (line.StartsWith('#'))
            {
                grade = int.Parse(line[1..]);
                continue;
            }
            foreach (var word in line.Split(' ')) grades[word] = grade;
        }
        foreach (var word in grades.Keys)
            if (FindKnownStem(word) is { } stem) stems[word] = stem;
        AnswerWords = Read(folder, "answers.txt");
        RefusedWords = Read(folder, "refused.txt").Select(DecodeRot13).ToHashSet();
        refusedLetters = RefusedWords.Select(Spelling.SortLetters).ToHashSet();
        rudeWords = Read(folder, "rude.txt");
        BonusWords = grades.Keys.Concat(AnswerWords).Concat(Read(folder, "extra.txt")).Where(word => !RefusedWords.Contains(word)).ToHashSet();
    }

    /// <summary>Returns how rare a word is, from 10 (every child knows it) to 70 (only used in crosswords). Words without a grade count as 50.</summary>
    public int GetGrade(string word) => grades.GetValueOrDefault(word, 50);

    /// <summary>Whether a word must not be readable around a wheel.</summary>
    public bool IsRude(string word) => RefusedWords.Contains(word) || rudeWords.Contains(word);

    /// <summary>Whether all letters of a wheel together spell a refused word. They must be sorted.</summary>
    public bool IsWheelRefused(string letters) => refusedLetters.Contains(letters);

    /// <summary>
    /// Whether a word is only another one with an S: a plural such as "trees", or a verb form such as "runs". False for irregular plurals such as
    /// "men".
    /// </summary>
    public bool HasAddedS(string word) => stems.ContainsKey(word);

    /// <summary>Returns the word without its S if <see cref="HasAddedS"/>; otherwise null.</summary>
    public string? FindStem(string word) => stems.GetValueOrDefault(word);

    /// <summary>Returns the word without its S, if that is a word that people know.</summary>
    private string? FindKnownStem(string word)
    {
        if (word.Length < 4 || word[^1] != 's' || word.EndsWith("ss") || word is "news" or "lens" or "does" or "thus") return null;
        string?[] candidates = [word[..^1], word.EndsWith("es") ? word[..^2] : null, word.EndsWith("ies") ? word[..^3] + "y" : null];
        return candidates.FirstOrDefault(stem => stem is { Length: > 2 } && grades.TryGetValue(stem, out var grade) && grade < RareGrade);
    }

    private static HashSet<string> Read(string folder, string name) =>
        File.ReadLines(Path.Combine(folder, name)).Where(line => !line.StartsWith('#'))
            .SelectMany(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToHashSet();

    private static string DecodeRot13(string word) => string.Concat(word.Select(c => (char)('a' + (c - 'a' + 13) % 26)));
}
