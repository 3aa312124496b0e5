using System.Text.RegularExpressions;

namespace Quillet.Tools.Words;

/// <summary>One meaning of a word.</summary>
/// <param name="BaseForm">The word as the database lists it: "cat" for "cats".</param>
/// <param name="Kind">The part of speech, such as "noun".</param>
/// <param name="Uses">How often the word has this meaning in the texts that the database counted.</param>
public sealed record Meaning(string BaseForm, string Kind, string Text, int Uses);

/// <summary>Reads the lexical database WordNet. It finds meanings of inflected words through their base forms.</summary>
public sealed partial class WordNet
{
    private static readonly string[] Kinds = ["noun", "verb", "adj", "adv"];

    /// <summary>The index of nouns in <see cref="Kinds"/>.</summary>
    private const int Noun = 0;

    /// <summary>How to replace endings to get base forms, for each of the <see cref="Kinds"/>.</summary>
    private static readonly (string Ending, string Base)[][] Endings =
    [
        [("s", ""), ("ses", "s"), ("xes", "x"), ("zes", "z"), ("ches", "ch"), ("shes", "sh"), ("men", "man"), ("ies", "y")],
        [("s", ""), ("ses", "s"), ("xes", "x"), ("zes", "z"), ("ches", "ch"), ("shes", "sh"), ("oes", "o"), ("ies", "y"),
            ("ied", "y"), ("ed", "e"), ("ed", ""), ("ing", "e"), ("ing", "")],
        [("er", ""), ("est", ""), ("er", "e"), ("est", "e"), ("ier", "y"), ("iest", "y")],
        [],
    ];

    /// <summary>Corrections of mistakes in the database.</summary>
    private static readonly (string Wrong, string Right)[] Corrections =
    [
        (" made or wire ", " made of wire "), ("object is use as", "object is to use as"), ("the back of animal", "the back of an animal"),
        ("element that give ", "element that gives "), ("being affect with", "being affected with"), ("Scandanavian", "Scandinavian"),
        ("rolled cupped around", "rolled around"), ("someone who earn ", "someone who earns "), ("system have 2", "system having 2"),
        ("writes (books", "someone who writes (books"), ("you soak and wash your body in a", "the act of washing the whole body in a"),
        (" (\"forth\" is obsolete)", ""),
    ];

    private readonly Dictionary<(string Word, int Kind), Meaning[]> meanings = [];
    private readonly ILookup<string, (int Kind, string Base)> irregularForms;

    public WordNet(string folder)
    {
        // How often each meaning is used, by the word, its kind, and the number of the meaning.
        var uses = ReadLines(folder, "cntlist.rev")
            .ToDictionary(line => (line[0][..line[0].IndexOf('%')], GetKind(line[0]), line[1]), line => int.Parse(line[2]));
        for (var kind = 0; kind < Kinds.Length; kind++)
        {
            var texts = File.ReadLines(Path.Combine(folder, "data." + Kinds[kind])).Where(line => line[0] != ' ').ToDictionary(line => line[..8]);
            foreach (var line in ReadLines(folder, "index." + Kinds[kind]))
            {
                // A line has the word, its kind, the number of meanings, and at its end the positions of the meanings in the data file.
                var (word, count) = (line[0], int.Parse(line[2]));
                if (!word.All(char.IsAsciiLetterLower)) continue;
                var senses = line[^count..].Select((place, i) => (Text: texts[place], Uses: uses.GetValueOrDefault((word, kind, $"{i + 1}"))))
                    .Where(sense => !IsName(sense.Text, word)).ToArray();
                // Among equally frequent meanings of a noun, the one with the most links is the best known: "chess" is a game before it is a weed.
                if (kind == Noun) senses = [.. senses.OrderByDescending(sense => sense.Uses).ThenByDescending(sense => CountLinks(sense.Text))];
                if (senses.Length > 0)
                    meanings[(word, kind)] = [.. senses.Select(sense => new Meaning(word, GetKindName(kind), ExtractMeaning(sense.Text), sense.Uses))];
            }
        }
        irregularForms = Kinds
            .SelectMany((name, kind) => ReadLines(folder, name + ".exc").SelectMany(line => line.Skip(1).Select(stem => (Word: line[0], Base: (kind, stem)))))
            .ToLookup(line => line.Word, line => line.Base);
    }

    /// <summary>
    /// Puts a meaning before all others of its word, whether the database has it or not. Removes meanings that explain the word with itself,
    /// such as "yawn: utter a yawn".
    /// </summary>
    public void Prefer(Meaning first)
    {
        var form = (first.BaseForm, Enumerable.Range(0, Kinds.Length).First(kind => GetKindName(kind) == first.Kind));
        var sameWord = new Regex($@"\b{first.BaseForm.TrimEnd('e', 'y')}(e|y|s|es|ed|ing|ies|ied)?\b");
        meanings[form] = [first, .. meanings.GetValueOrDefault(form, []).Where(meaning => meaning.Text != first.Text && !sameWord.IsMatch(meaning.Text))];
    }

    /// <summary>Returns the meanings of the word and of its base forms.</summary>
    public IEnumerable<Meaning> GetMeanings(string word) =>
        GetForms(word).Concat(FindBaseForms(word)).Distinct().SelectMany(form => meanings.TryGetValue((form.Base, form.Kind), out var found) ? found : []);

    private (int Kind, string Base)[] FindBaseForms(string word)
    {
        var stems = GetForms(word).SelectMany(form => GetStems(word, form.Kind).Select(stem => (form.Kind, Base: stem))).ToArray();
        // "Planes" comes from "plane" and not from "plan", which would double its last letter.
        stems = [.. stems.Where(form => !Doubling().IsMatch(form.Base) || !stems.Any(other => other.Base == form.Base + "e" && IsKnown(other.Base)))];
        // A word with an irregular base form has no regular one of the same kind.
        var regular = stems.Where(form => irregularForms[word].All(other => other.Kind != form.Kind));
        (int Kind, string Base)[] found = [.. irregularForms[word].Concat(regular).Where(HasMeaning)];
        // An unknown word may derive from another kind of word: "noodled" from the noun "noodle". A known one doesn't: "pier" is not from "pie".
        return found.Length > 0 || IsKnown(word) ? found : [.. stems.SelectMany(form => GetForms(form.Base)).Where(HasMeaning)];
    }

    /// <summary>Returns the word combined with each kind.</summary>
    private static IEnumerable<(int Kind, string Base)> GetForms(string word) => Enumerable.Range(0, Kinds.Length).Select(kind => (kind, word));

    private bool IsKnown(string word) => GetForms(word).Any(HasMeaning);

    private bool HasMeaning((int Kind, string Base) form) => form.Base.Length > 1 && meanings.ContainsKey((form.Base, form.Kind));

    /// <summary>Returns the words from which this one may derive by a regular ending. Some of them don't exist.</summary>
    private static IEnumerable<string> GetStems(string word, int kind) =>
        from rule in Endings[kind]
        where word.EndsWith(rule.Ending)
        let stem = word[..^rule.Ending.Length]
        // The last letter may have been doubled: "running" comes from "run".
        from form in stem.Length > 3 && stem[^1] == stem[^2] && rule.Ending is "ed" or "ing" or "er" or "est"
            ? new[] { stem + rule.Base, stem[..^1] }
            : [stem + rule.Base]
        select form;

    /// <summary>Returns the kind of a word from its sense key: "cat%1:05:00::" is a noun.</summary>
    private static int GetKind(string sense) => sense[sense.IndexOf('%') + 1] switch { '1' => 0, '2' => 1, '4' => 3, _ => 2 };

    private static string GetKindName(int kind) => kind switch { 2 => "adjective", 3 => "adverb", _ => Kinds[kind] };

    /// <summary>Whether the entry is about a name, which the database writes with a capital: "China" the country, not "china" the plates.</summary>
    private static bool IsName(string line, string word) => !line.Split(' ').Any(part => part == word || part.StartsWith(word + "("));

    /// <summary>Returns how many other entries this one links to. The number follows the count of words (in hex) and two parts for each word.</summary>
    private static int CountLinks(string line)
    {
        var parts = line.Split(' ');
        return int.Parse(parts[4 + 2 * Convert.ToInt32(parts[3], 16)]);
    }

    /// <summary>Returns the explanation without examples. "Horny", a refused word, is replaced: here it describes the material of beaks.</summary>
    private static string ExtractMeaning(string line)
    {
        var meaning = LooseEnd().Replace(Example().Replace(line[(line.IndexOf('|') + 1)..], ""), "");
        return Corrections.Aggregate(Quoted().Replace(meaning, "\"$1\""), static (text, correction) => text.Replace(correction.Wrong, correction.Right))
            .Replace(" horny", " hard").Trim(' ', ';', ':');
    }

    private static IEnumerable<string[]> ReadLines(string folder, string name) =>
        File.ReadLines(Path.Combine(folder, name)).Where(line => line[0] != ' ').Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries));

    [GeneratedRegex("""[;:,]?\s*"[^"]*("|$).*""")]
    private static partial Regex Example();

    [GeneratedRegex(@"(;? e\.g\.|\([^)]*)$")]
    private static partial Regex LooseEnd();

    [GeneratedRegex("(^|[^aeiou])[aeiou][^aeiouwxy]$")]
    private static partial Regex Doubling();

    [GeneratedRegex("`([^']*)'")]
    private static partial Regex Quoted();
}
