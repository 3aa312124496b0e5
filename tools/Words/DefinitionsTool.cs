using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Quillet.Tools.Words;

/// <summary>Makes the dictionary: what each word means that a level or the bonus lists can hold, a file for each first letter.</summary>
internal static partial class DefinitionsTool
{
    /// <summary>Most players read no further.</summary>
    private const int Most = 4, Fewest = 2;

    public static int Run(string[] _)
    {
        var source = Path.Combine("tools", "Words");
        var (lexicon, database) = (new Lexicon(source), new WordNet(Path.Combine("/usr", "share", "wordnet")));
        var ours = Read(source, "definitions.txt").ToLookup(meaning => meaning.BaseForm);
        foreach (var meaning in Read(source, "first.txt")) database.Prefer(meaning);
        var lacking = 0;
        foreach (var letter in lexicon.Bonus.Order(StringComparer.Ordinal).GroupBy(word => word[0]))
        {
            var lines = new List<string>();
            foreach (var word in letter)
            {
                var meanings = ours.Contains(word) ? [.. ours[word]] : Choose(word, Friendly(database.GetMeanings(word), lexicon));
                if (meanings.Length == 0) lacking++;
                else lines.Add(JsonConvert.SerializeObject(meanings.Select(meaning => Write(word, meaning)).Prepend(word)));
            }
            File.WriteAllText(Path.Combine("content", "dictionary", $"{letter.Key}.json"), $"[\n{string.Join(",\n", lines)}\n]\n");
        }
        Console.WriteLine($"{lexicon.Bonus.Count - lacking} words explained, {lacking} not");
        return 0;
    }

    /// <summary>Our own lines: word | kind | meaning.</summary>
    private static IEnumerable<Meaning> Read(string folder, string name) =>
        from line in File.ReadLines(Path.Combine(folder, name))
        where line != "" && line[0] != '#'
        let parts = line.Split(" | ")
        select new Meaning(parts[0], parts[1], parts[2], int.MaxValue);

    /// <summary>
    /// What is said most often, first; the word's own chief meaning is always among it. What nobody says comes only to fill up.
    /// A lighter is a thing first, and "less heavy" after that.
    /// </summary>
    private static Meaning[] Choose(string word, Meaning[] all)
    {
        var own = all.Where(meaning => meaning.BaseForm == word).MaxBy(meaning => meaning.Uses);
        var ranked = all.OrderByDescending(meaning => meaning == own).ThenByDescending(meaning => meaning.Uses).ToArray();
        return [.. ranked.Take(Most).Where((meaning, i) => meaning.Uses > 0 || i < Fewest)
            .OrderBy(meaning => IsComparison(word, meaning)).ThenByDescending(meaning => meaning.Uses)];
    }

    private static string Write(string word, Meaning meaning) =>
        $"{meaning.Kind}|{(meaning.BaseForm == word ? "" : $"{meaning.BaseForm}: ")}{meaning.Text}";

    private static bool IsComparison(string word, Meaning meaning) => meaning.BaseForm != word && meaning.Kind is "adjective" or "adverb";

    /// <summary>What everybody may read. What is only coarse stays if the word means nothing else.</summary>
    private static Meaning[] Friendly(IEnumerable<Meaning> all, Lexicon lexicon)
    {
        Meaning[] friendly =
            [.. all.Where(meaning => !Unfriendly().IsMatch(meaning.Text) && !Word().Matches(meaning.Text).Any(word => lexicon.Refused.Contains(word.Value)))];
        return friendly.Where(meaning => !Coarse().IsMatch(meaning.Text)).ToArray() is { Length: > 0 } best ? best : friendly;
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
