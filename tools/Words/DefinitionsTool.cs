using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Quillet.Tools.Words;

/// <summary>Generates the dictionary with the meanings of all answers and bonus words, one file for each first letter.</summary>
internal static partial class DefinitionsTool
{
    /// <summary>How many meanings a word has at most, and how many of these may be unused in texts.</summary>
    private const int MaxMeanings = 4, MaxUnusedMeanings = 2;

    public static int Run(string[] _)
    {
        var source = Path.Combine("tools", "Words");
        var lexicon = new Lexicon(source);
        var database = new WordNet(Path.Combine("/usr", "share", "wordnet"));
        var ownMeanings = Read(source, "definitions.txt").ToLookup(meaning => meaning.BaseForm);
        foreach (var meaning in Read(source, "first.txt")) database.Prefer(meaning);
        var missingCount = 0;
        foreach (var letter in lexicon.BonusWords.Order(StringComparer.Ordinal).GroupBy(word => word[0]))
        {
            var lines = new List<string>();
            foreach (var word in letter)
            {
                var meanings = ownMeanings.Contains(word)
                    ? [.. ownMeanings[word]]
                    : ChooseMeanings(word, RemoveUnfriendly(database.GetMeanings(word), lexicon));
                if (meanings.Length == 0) missingCount++;
                else lines.Add(JsonConvert.SerializeObject(meanings.Select(meaning => Format(word, meaning)).Prepend(word)));
            }
            File.WriteAllText(Path.Combine("content", "dictionary", $"{letter.Key}.json"), $"[\n{string.Join(",\n", lines)}\n]\n");
        }
        Console.WriteLine($"{lexicon.BonusWords.Count - missingCount} words explained, {missingCount} not");
        return 0;
    }

    /// <summary>Reads the meanings that were written for this game. Each line has the form "word | kind | meaning".</summary>
    private static IEnumerable<Meaning> Read(string folder, string name) =>
        from line in File.ReadLines(Path.Combine(folder, name))
        where line != "" && line[0] != '#'
        let parts = line.Split(" | ")
        select new Meaning(parts[0], parts[1], parts[2], int.MaxValue);

    /// <summary>
    /// Chooses the meanings that are used most, most frequent first. The main meaning of the word's own form is always included. Unused
    /// meanings only fill up short entries. Comparatives come last: a lighter is a thing first, and "less heavy" after that.
    /// </summary>
    private static Meaning[] ChooseMeanings(string word, Meaning[] all)
    {
        var own = all.Where(meaning => meaning.BaseForm == word).MaxBy(meaning => meaning.Uses);
        var ranked = all.OrderByDescending(meaning => meaning == own).ThenByDescending(meaning => meaning.Uses).ToArray();
        return [.. ranked.Take(MaxMeanings).Where((meaning, i) => meaning.Uses > 0 || i < MaxUnusedMeanings)
            .OrderBy(meaning => IsComparison(word, meaning)).ThenByDescending(meaning => meaning.Uses)];
    }

    private static string Format(string word, Meaning meaning) =>
        $"{meaning.Kind}|{(meaning.BaseForm == word ? "" : $"{meaning.BaseForm}: ")}{meaning.Text}";

    private static bool IsComparison(string word, Meaning meaning) => meaning.BaseForm != word && meaning.Kind is "adjective" or "adverb";

    /// <summary>Removes offensive meanings. Coarse ones are removed too, unless the word has no others.</summary>
    private static Meaning[] RemoveUnfriendly(IEnumerable<Meaning> all, Lexicon lexicon)
    {
        var friendly = all.Where(meaning => !Unfriendly().IsMatch(meaning.Text) && !HasRefusedWord(meaning.Text)).ToArray();
        return friendly.Where(meaning => !Coarse().IsMatch(meaning.Text)).ToArray() is { Length: > 0 } best ? best : friendly;

        bool HasRefusedWord(string text) => Word().Matches(text).Any(word => lexicon.RefusedWords.Contains(word.Value));
    }

    [GeneratedRegex(
        @"\b(obscene|vulgar|offensive|slur|disparag|derogat|insult|sexual|genital|prostitut|copulat|intercourse|narcotic|heroin\b|cocaine|excre)",
        RegexOptions.IgnoreCase)]
    private static partial Regex Unfriendly();

    [GeneratedRegex(@"\b(street name|recreational drug|erotic|defecat|of (English|French) descent|poor White|racial group|"
        + @"skin rich|timid man|feminine qualities|very drunk|drunkenness|illegal drugs|marijuana|seductive|dissolute|disreputable|lewd)")]
    private static partial Regex Coarse();

    [GeneratedRegex("[a-z]+")]
    private static partial Regex Word();
}
