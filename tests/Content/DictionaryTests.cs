using Newtonsoft.Json;

namespace Quillet.Tests.Content;

/// <summary>What a player reads first about a word. Each of these was once explained by another word, or by what hardly anybody knows.</summary>
public class DictionaryTests
{
    [Theory]
    [InlineData("beer", "noun|a general name for alcoholic beverages")]
    [InlineData("noodled", "noun|noodle: ")]
    [InlineData("planes", "noun|plane: an aircraft")]
    [InlineData("lighter", "noun|a device for lighting")]
    [InlineData("sent", "verb|send: ")]
    [InlineData("harder", "adjective|hard: ")]
    [InlineData("chess", "noun|a board game")]
    [InlineData("beak", "noun|hard projecting mouth of a bird")]
    [InlineData("soaked", "verb|soak: ")]
    [InlineData("routes", "noun|route: ")]
    [InlineData("selfies", "noun|selfie: a photo")]
    [InlineData("books", "noun|book: printed pages")]
    public void BeginsWithWhatEverybodyKnows(string word, string meaning)
    {
        var file = Path.Combine(ContentTests.Root, "content", "dictionary", $"{word[0]}.json");
        Assert.StartsWith(meaning, JsonConvert.DeserializeObject<string[][]>(File.ReadAllText(file))!.Single(entry => entry[0] == word)[1]);
    }
}
