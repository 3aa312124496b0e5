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
        var ours = File.ReadLines(Path.Combine(source, "definitions.txt")).Where(line => line != "" && line[0] != '#').Select(line => line.Split(" | "))
            .ToLookup(line => line[0], line => new Meaning(line[0], line[1], line[2], 0));
        var lacking = 0;
        foreach (var letter in lexicon.Bonus.Order(StringComparer.Ordinal).GroupBy(word => word[0]))
        {
            var lines = new List<string>();
            foreach (var word in letter)
            {
                var meanings = ours.Contains(word) ? [.. ours[word]] : Choose(word, [.. database.Of(word).Where(meaning => IsFriendly(meaning, lexicon))]);
                if (meanings.Length == 0) lacking++;
                else lines.Add(JsonConvert.SerializeObject(meanings.Select(meaning => Write(word, meaning)).Prepend(word)));
            }
            File.WriteAllText(Path.Combine("content", "dictionary", $"{letter.Key}.json"), $"[\n{string.Join(",\n", lines)}\n]\n");
        }
        Console.WriteLine($"{lexicon.Bonus.Count - lacking} words explained, {lacking} not");
        return 0;
    }

    /// <summary>What is said most often, first; the word's own chief meaning is always among it. What nobody says comes only to fill up.</summary>
    private static Meaning[] Choose(string word, Meaning[] all)
    {
        var own = all.Where(meaning => meaning.Of == word).MaxBy(meaning => meaning.Uses);
        var ranked = all.OrderByDescending(meaning => meaning == own).ThenByDescending(meaning => meaning.Uses).ToArray();
        return [.. ranked.Take(Most).Where((meaning, i) => meaning.Uses > 0 || i < Fewest).OrderByDescending(meaning => meaning.Uses)];
    }

    private static string Write(string word, Meaning meaning) =>
        $"{meaning.Kind}|{(meaning.Of == word ? "" : $"{meaning.Of}: ")}{meaning.Text}";

    private static bool IsFriendly(Meaning meaning, Lexicon lexicon) =>
        !Unfriendly().IsMatch(meaning.Text) && !Word().Matches(meaning.Text).Any(word => lexicon.Refused.Contains(word.Value));

    [GeneratedRegex(@"\b(obscene|vulgar|offensive|slur|disparag|derogat|insult|sexual|genital|prostitut|copulat|intercourse|narcotic|heroin\b|cocaine|excre)", RegexOptions.IgnoreCase)]
    private static partial Regex Unfriendly();

    [GeneratedRegex("[a-z]+")]
    private static partial Regex Word();
}
