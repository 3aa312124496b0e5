using Newtonsoft.Json;
using Quillet.Tools.Words;

namespace Quillet.Tools.Check;

/// <summary>Checks the lists of bonus words, one for each word length.</summary>
internal sealed class BonusWordCheck : ContentCheck
{
    /// <summary>The least number of words per list, from three letters to seven. With shorter lists, the game would reject words that players know.</summary>
    private static readonly int[] MinWordCounts = [700, 2800, 6000, 10000, 14000];

    public override IEnumerable<string> FindErrors(string root)
    {
        var lexicon = new Lexicon(Path.Combine(root, "tools", "Words"));
        for (var length = Lexicon.MinLength; length <= Lexicon.MaxLength; length++)
        {
            var words = Read(root, length);
            if (words.Length < MinWordCounts[length - Lexicon.MinLength]) yield return $"{length}.json holds only {words.Length} words";
            // One bad entry stops the game from loading this list and all longer ones.
            foreach (var word in words.Where(word => word.Length != length || !word.All(char.IsAsciiLetterLower)))
                yield return $"{length}.json: \"{word}\" doesn't consist of {length} lower-case letters";
            foreach (var (word, _) in words.CountBy(word => word).Where(word => word.Value > 1)) yield return $"{length}.json holds {word} twice";
            foreach (var word in words.Where(lexicon.RefusedWords.Contains)) yield return $"{length}.json holds the refused word {word}";
            foreach (var word in lexicon.AnswerWords.Where(word => word.Length == length).Except(words))
                yield return $"{length}.json lacks {word}, which grids may hold";
        }
    }

    public override IEnumerable<string> GetSummary(string root) =>
        MinWordCounts.Select((_, i) => $"{Read(root, i + Lexicon.MinLength).Length} words of {i + Lexicon.MinLength} letters");

    private static string[] Read(string root, int length) =>
        JsonConvert.DeserializeObject<string[]>(File.ReadAllText(Path.Combine(root, "content", "extraword", $"{length}.json")))!;
}
