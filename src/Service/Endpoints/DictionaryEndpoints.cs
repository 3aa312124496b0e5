using System.Collections.Concurrent;
using Newtonsoft.Json;

namespace Quillet.Service.Endpoints;

/// <summary>Sends the definitions of words.</summary>
internal static class DictionaryEndpoints
{
    /// <summary>The maximum number of words in a request. No level has that many words.</summary>
    private const int MaxWords = 200;

    private static readonly ConcurrentDictionary<char, string[]> LinesByLetter = [];

    public static void AddTo(GameService service) => service.AddEndpoint("POST", "/api/dictionary/search", request =>
    {
        var words = request.GetFormField("word").ToLowerInvariant().Split(',', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length is 0 or > MaxWords || words.Any(static word => !word.All(char.IsAsciiLetterLower)))
            throw new BadRequestException("The list of words is invalid");
        return new QuilletServerDicData
        {
            Data = [.. words.Distinct().GroupBy(static word => word[0]).SelectMany(group => FindWords(service, group))],
        };
    });

    /// <summary>Returns the definitions of words that all start with the same letter. Words without a definition are left out.</summary>
    private static List<QuilletServerDicWord> FindWords(GameService service, IGrouping<char, string> words)
    {
        // A server keeps the dictionary in memory. A single player's game reads the file each time, which is fast enough.
        var lines = service.IsInProcess ? ReadLines(service, words.Key) : LinesByLetter.GetOrAdd(words.Key, letter => [.. ReadLines(service, letter)]);
        var found = new List<QuilletServerDicWord>();
        var missingWords = words.ToHashSet();
        var missingWordsBySpan = missingWords.GetAlternateLookup<ReadOnlySpan<char>>();
        foreach (var line in lines)
        {
            if (!missingWordsBySpan.Remove(GetWord(line))) continue;
            found.Add(CreateEntry(JsonConvert.DeserializeObject<string[]>(line.TrimEnd(','))!));
            if (missingWords.Count == 0) break;
        }
        return found;
    }

    /// <summary>Returns the word at the beginning of a line of the dictionary, without parsing the whole line.</summary>
    private static ReadOnlySpan<char> GetWord(string line)
    {
        // Each line begins with a bracket and a quotation mark. The word follows.
        const int start = 2;
        var end = line.Length > start ? line.IndexOf('"', start) : -1;
        return end < 0 ? "" : line.AsSpan(start, end - start);
    }

    /// <summary>Reads the dictionary file of a letter. Each line is a JSON array with a word and its meanings.</summary>
    private static IEnumerable<string> ReadLines(GameService service, char letter)
    {
        var file = service.Content.GetPath($"../dictionary/{letter}.json");
        return File.Exists(file) ? File.ReadLines(file) : [];
    }

    /// <param name="line">A word, followed by its meanings, such as "noun|a small house".</param>
    private static QuilletServerDicWord CreateEntry(string[] line) => new()
    {
        Word = line[0],
        Def = [.. line.Skip(1).Select(static meaning => meaning.Split('|', 2))
            .Select(static meaning => new QuilletServerDicWordDef { Src = "", Txt = meaning[1], Pos = new() { ["name"] = meaning[0] } })],
    };
}
