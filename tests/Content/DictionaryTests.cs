using Newtonsoft.Json;

namespace Quillet.Tests.Content;

/// <summary>
/// The first entry of a word should be its most common meaning. Each of these words once began with a rare meaning or with that of another word.
/// </summary>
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
    public void TheMostCommonMeaningComesFirst(string word, string meaning)
    {
        var file = Path.Combine(ContentTests.Root, "content", "dictionary", $"{word[0]}.json");
        var entries = JsonConvert.DeserializeObject<string[][]>(File.ReadAllText(file))!;
        Assert.StartsWith(meaning, entries.Single(entry => entry[0] == word)[1]);
    }
}
