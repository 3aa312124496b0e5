using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>The response of the dictionary service: the meanings of one or several words.</summary>
public sealed class WordMeanings
{
    private const string NoMeaningText = "The dictionary doesn't know this word yet.";

    private readonly List<QuilletServerDicWord> entries;

    private WordMeanings(List<QuilletServerDicWord> entries) => this.entries = entries;

    /// <summary>Reads the response of the dictionary service. Returns null if the text isn't valid.</summary>
    public static WordMeanings? Parse(string json)
    {
        try { return JsonConvert.DeserializeObject<QuilletServerDicData>(json)?.Data is { } entries ? new(entries) : null; }
        catch (JsonException) { return null; }
    }

    /// <summary>Returns the text of a word's page: the word with its numbered meanings.</summary>
    /// <param name="word">The word in small letters.</param>
    public string Format(string word)
    {
        var meanings = entries.Find(entry => entry.Word == word)?.Def;
        var lines = meanings is null
            ? [FormatLine(NoMeaningText)]
            : meanings.Select((meaning, i) => FormatLine($"{i + 1}. ({meaning.Pos?.GetValueOrDefault("name")}) {meaning.Txt}"));
        return $"<size=40> </size>\n<size=40>{word}</size>\n{string.Concat(lines)}"
            + "<size=20> </size>\n<size=30><color=#4F4D55D1>powered by WordNet\n</color></size>";
    }

    private static string FormatLine(string text) => $"<size=16> </size>\n<size=34>{text}</size>\n";
}
