using System.Collections.Concurrent;
using Newtonsoft.Json;

namespace Quillet.Service.Endpoints;

/// <summary>What words mean.</summary>
internal static class DictionaryEndpoints
{
    /// <summary>More than any level has.</summary>
    private const int MostWords = 200;

    private static readonly ConcurrentDictionary<char, string[]> letters = [];

    public static void AddTo(GameService service) => service.Add("POST", "/api/dictionary/search", call =>
    {
        var words = call.GetFormField("word").ToLowerInvariant().Split(',', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length is 0 or > MostWords || words.Any(static word => !word.All(char.IsAsciiLetterLower))) throw new BadRequestException("These are no words");
        return ServiceResponse.Json(new QuilletServerDicData
        {
            Data = [.. words.Distinct().GroupBy(static word => word[0]).SelectMany(letter => Find(service, letter))],
        });
    });

    /// <summary>Each letter has a file, with a word a line. A server keeps them; in a game's own process a look into the file is enough.</summary>
    private static List<QuilletServerDicWord> Find(GameService service, IGrouping<char, string> words)
    {
        var lines = service.IsInProcess ? Lines(service, words.Key) : letters.GetOrAdd(words.Key, letter => [.. Lines(service, letter)]);
        var (asked, found) = (words.ToHashSet(), new List<QuilletServerDicWord>());
        var left = asked.GetAlternateLookup<ReadOnlySpan<char>>();
        foreach (var line in lines)
        {
            if (!left.Remove(Word(line))) continue;
            found.Add(Explain(JsonConvert.DeserializeObject<string[]>(line.TrimEnd(','))!));
            if (asked.Count == 0) break;
        }
        return found;
    }

    /// <summary>The one that a line explains: it is the first text there.</summary>
    private static ReadOnlySpan<char> Word(string line)
    {
        const int start = 2;
        var end = line.Length > start ? line.IndexOf('"', start) : -1;
        return end < 0 ? "" : line.AsSpan(start, end - start);
    }

    private static IEnumerable<string> Lines(GameService service, char letter) =>
        service.GetContentPath($"../dictionary/{letter}.json") is var file && File.Exists(file) ? File.ReadLines(file) : [];

    private static QuilletServerDicWord Explain(string[] word) => new()
    {
        Word = word[0],
        Def = [.. word.Skip(1).Select(static meaning => meaning.Split('|', 2))
            .Select(static meaning => new QuilletServerDicWordDef { Src = "", Txt = meaning[1], Pos = new() { ["name"] = meaning[0] } })],
    };
}
