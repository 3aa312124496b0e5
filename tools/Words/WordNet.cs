using System.Text.RegularExpressions;

namespace Quillet.Tools.Words;

/// <summary>What a word can mean: its kind ("noun"), the meaning in a few words, and how often texts use it so.</summary>
/// <param name="BaseForm">The word as it stands in the database: "cat" for "cats".</param>
public sealed record Meaning(string BaseForm, string Kind, string Text, int Uses);

/// <summary>The lexical database WordNet: its meanings of a word, also where only the word's base form is known.</summary>
public sealed partial class WordNet
{
    private static readonly string[] Kinds = ["noun", "verb", "adj", "adv"];

    /// <summary>How endings go back to base forms, kind by kind.</summary>
    private static readonly (string Ending, string Base)[][] Endings =
    [
        [("s", ""), ("ses", "s"), ("xes", "x"), ("zes", "z"), ("ches", "ch"), ("shes", "sh"), ("men", "man"), ("ies", "y")],
        [("s", ""), ("ses", "s"), ("xes", "x"), ("zes", "z"), ("ches", "ch"), ("shes", "sh"), ("oes", "o"), ("ies", "y"),
            ("ied", "y"), ("ed", "e"), ("ed", ""), ("ing", "e"), ("ing", "")],
        [("er", ""), ("est", ""), ("er", "e"), ("est", "e"), ("ier", "y"), ("iest", "y")],
        [],
    ];

    /// <summary>Slips of the database itself.</summary>
    private static readonly (string Wrong, string Right)[] Slips =
    [
        (" made or wire ", " made of wire "), ("object is use as", "object is to use as"), ("the back of animal", "the back of an animal"),
        ("element that give ", "element that gives "), ("being affect with", "being affected with"), ("Scandanavian", "Scandinavian"),
        ("rolled cupped around", "rolled around"), ("someone who earn ", "someone who earns "), ("system have 2", "system having 2"),
        ("writes (books", "someone who writes (books"), ("you soak and wash your body in a", "the act of washing the whole body in a"),
        (" (\"forth\" is obsolete)", ""),
    ];

    private readonly Dictionary<(string Word, int Kind), Meaning[]> meanings = [];
    private readonly ILookup<string, (int Kind, string Base)> irregular;

    public WordNet(string folder)
    {
        var uses = Lines(folder, "cntlist.rev").ToDictionary(line => (line[0][..line[0].IndexOf('%')], KindOf(line[0]), line[1]), line => int.Parse(line[2]));
        for (var kind = 0; kind < Kinds.Length; kind++)
        {
            var texts = File.ReadLines(Path.Combine(folder, "data." + Kinds[kind])).Where(line => line[0] != ' ').ToDictionary(line => line[..8]);
            foreach (var line in Lines(folder, "index." + Kinds[kind]))
            {
                // word, kind, number of meanings, number of pointers, the pointers, two numbers, the meanings' places
                var (word, count) = (line[0], int.Parse(line[2]));
                if (!word.All(char.IsAsciiLetterLower)) continue;
                var senses = line[^count..].Select((place, i) => (Text: texts[place], Uses: uses.GetValueOrDefault((word, kind, $"{i + 1}"))))
                    .Where(sense => !IsName(sense.Text, word)).ToArray();
                // Where texts don't tell, the thing with the most kin is known best: "chess" is a game before it is a weed.
                if (kind == 0) senses = [.. senses.OrderByDescending(sense => sense.Uses).ThenByDescending(sense => Kin(sense.Text))];
                if (senses.Length > 0) meanings[(word, kind)] = [.. senses.Select(sense => new Meaning(word, LongName(kind), Gloss(sense.Text), sense.Uses))];
            }
        }
        irregular = Kinds
            .SelectMany((name, kind) => Lines(folder, name + ".exc").SelectMany(line => line.Skip(1).Select(stem => (Word: line[0], Base: (kind, stem)))))
            .ToLookup(line => line.Word, line => line.Base);
    }

    /// <summary>
    /// Puts a meaning before all others of its word and of the word's other forms, whether the database has it or not.
    /// Those that explain the word by itself ("yawn: utter a yawn") aren't needed any more.
    /// </summary>
    public void Prefer(Meaning first)
    {
        var form = (first.BaseForm, Enumerable.Range(0, Kinds.Length).First(kind => LongName(kind) == first.Kind));
        var itself = new Regex($@"\b{first.BaseForm.TrimEnd('e', 'y')}(e|y|s|es|ed|ing|ies|ied)?\b");
        meanings[form] = [first, .. meanings.GetValueOrDefault(form, []).Where(meaning => meaning.Text != first.Text && !itself.IsMatch(meaning.Text))];
    }

    /// <summary>The word's own meanings and those of its base forms.</summary>
    public IEnumerable<Meaning> GetMeanings(string word) =>
        Forms(word).Concat(Bases(word)).Distinct().SelectMany(form => meanings.TryGetValue((form.Base, form.Kind), out var found) ? found : []);

    private (int Kind, string Base)[] Bases(string word)
    {
        var stems = Forms(word).SelectMany(form => Stems(word, form.Kind).Select(stem => (form.Kind, Base: stem))).ToArray();
        // Planes don't come from a plan: that would double its letter.
        stems = [.. stems.Where(form => !Doubling().IsMatch(form.Base) || !stems.Any(other => other.Base == form.Base + "e" && IsKnown(other.Base)))];
        (int Kind, string Base)[] found = [.. irregular[word].Concat(stems.Where(form => irregular[word].All(other => other.Kind != form.Kind))).Where(Known)];
        // "Noodled" comes from a noodle, though nobody entered the verb. But a pier has nothing to do with a pie.
        return found.Length > 0 || IsKnown(word) ? found : [.. stems.SelectMany(form => Forms(form.Base)).Where(Known)];
    }

    private static IEnumerable<(int Kind, string Base)> Forms(string word) => Enumerable.Range(0, Kinds.Length).Select(kind => (kind, word));

    private bool IsKnown(string word) => Forms(word).Any(Known);

    private bool Known((int Kind, string Base) form) => form.Base.Length > 1 && meanings.ContainsKey((form.Base, form.Kind));

    private static IEnumerable<string> Stems(string word, int kind) =>
        from rule in Endings[kind]
        where word.EndsWith(rule.Ending)
        let stem = word[..^rule.Ending.Length]
        from form in stem.Length > 3 && stem[^1] == stem[^2] && rule.Ending is "ed" or "ing" or "er" or "est"
            ? new[] { stem + rule.Base, stem[..^1] }
            : [stem + rule.Base]
        select form;

    private static int KindOf(string sense) => sense[sense.IndexOf('%') + 1] switch { '1' => 0, '2' => 1, '4' => 3, _ => 2 };

    private static string LongName(int kind) => kind switch { 2 => "adjective", 3 => "adverb", _ => Kinds[kind] };

    /// <summary>Whether this meaning writes the word with a capital: China, not the plates.</summary>
    private static bool IsName(string line, string word) => !line.Split(' ').Any(part => part == word || part.StartsWith(word + "("));

    /// <summary>How many other entries this one points to. It stands after the number of words (in hex) and two parts for each of them.</summary>
    private static int Kin(string line)
    {
        var parts = line.Split(' ');
        return int.Parse(parts[4 + 2 * Convert.ToInt32(parts[3], 16)]);
    }

    /// <summary>The explanation without its examples and what led to them. "Horny" is refused, but here it is what a beak is made of.</summary>
    private static string Gloss(string line)
    {
        var gloss = LooseEnd().Replace(Example().Replace(line[(line.IndexOf('|') + 1)..], ""), "");
        return Slips.Aggregate(Quoted().Replace(gloss, "\"$1\""), static (text, slip) => text.Replace(slip.Wrong, slip.Right))
            .Replace(" horny", " hard").Trim(' ', ';', ':');
    }

    private static IEnumerable<string[]> Lines(string folder, string name) =>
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
