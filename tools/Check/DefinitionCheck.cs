/*
 * Reads every dictionary file as a list of entries, each a word followed by its meanings, and
 * checks their form while collecting the words. Only after all files are read does it compare the
 * collected words with the answer words.
 */
using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Quillet.Tools.Words;

namespace Quillet.Tools.Check;

/// <summary>Checks the dictionary: its entries are well-formed, and every word that a level may contain has one.</summary>
internal sealed partial class DefinitionCheck : ContentCheck
{
    private const int MaxMeaningLength = 400;

    public override IEnumerable<string> FindErrors(string root)
    {
        var explained = new HashSet<string>();
        foreach (var (file, parts) in ReadEntries(root))
        {
            // The word is added last, so an entry in the wrong file doesn't count as an
            // explanation, and its word may be reported again below.
            if (parts[0].Length == 0 || parts[0][0] != file[0] || !explained.Add(parts[0]))
                yield return $"{file} holds \"{parts[0]}\" in a wrong place or twice";
            // A meaning is split at its first bar only, so its text may contain more. The part
            // before needs at least 3 characters, the text 2 to 399. A word without meanings is
            // malformed, too.
            if (parts.Length < 2 || parts.Skip(1).Any(meaning => meaning.Split('|', 2) is not [{ Length: > 2 }, { Length: > 1 and < MaxMeaningLength }]))
                yield return $"{file} has a malformed meaning for {parts[0]}";
            if (parts.Skip(1).FirstOrDefault(static meaning => TruncatedEnd().IsMatch(meaning)) is { } truncated)
                yield return $"{file} stops in the middle of {parts[0]}: {truncated}";
        }
        foreach (var word in new Lexicon(Path.Combine(root, "tools", "Words")).AnswerWords.Where(word => !explained.Contains(word)))
            yield return $"{word}, which grids may hold, is not explained";
    }

    public override IEnumerable<string> GetSummary(string root) => [$"{ReadEntries(root).Count()} words are explained"];

    private static IEnumerable<(string File, string[] Parts)> ReadEntries(string root) =>
        from file in Directory.EnumerateFiles(Path.Combine(root, "content", "dictionary")).Order()
        from word in JsonConvert.DeserializeObject<string[][]>(File.ReadAllText(file))!
        select (Path.GetFileName(file), word);

    /// <summary>
    /// Matches a meaning that ends in an opening bracket, a comma, a semicolon, a colon or " e.g.",
    /// after which more text would have to follow.
    /// </summary>
    [GeneratedRegex(@"([(,;:]| e\.g\.)$")]
    private static partial Regex TruncatedEnd();
}
