/*
 * Runs the content checks on the project's real files, and then proves that the level rules notice
 * mistakes. For the second part, the tests read the levels of the first two places into fresh
 * arrays, spoil one thing in memory and look for the matching error. Nothing is written to disk.
 * Root is also the starting point for the other content tests.
 */
using Quillet.Tools.Check;
using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tests.Content;

public class ContentTests
{
    internal static readonly string Root = FindRoot();
    private static readonly Lexicon Lexicon = new(Path.Combine(Root, "tools", "Words"));

    /// <summary>
    /// The names serve as test data instead of the checks themselves, so each check is a test case
    /// with a readable name, and the test looks it up again.
    /// </summary>
    public static TheoryData<string> Checks => [.. ContentCheck.All.Select(check => check.Name)];

    [Theory, MemberData(nameof(Checks))]
    public void ShippedContentPassesAllChecks(string name) =>
        Assert.Empty(ContentCheck.All.Single(check => check.Name == name).FindErrors(Root));

    /// <summary>Replaces one of the shipped levels by one with a mistake, and expects an error that describes it.</summary>
    [Theory]
    [InlineData("STOP", 3, 4, "0|0|H|STOP 0|3|V|POX", "can't be spelled")]
    [InlineData("STOP", 3, 4, "0|0|H|STOP 0|3|V|OPT", "crosses another letter")]
    [InlineData("STOP", 3, 4, "0|0|H|STOP 2|0|H|TOP", "don't hang together")]
    [InlineData("STOP", 2, 4, "0|0|H|STOP 1|0|H|TOP", "stands there by accident")]
    [InlineData("STOP", 4, 4, "0|0|H|STOP 0|3|V|POT", "fill 3 x 4 cells")]
    [InlineData("STOP", 4, 4, "0|0|H|STOP 0|0|V|STOP", "stands there twice")]
    [InlineData("STOPE", 3, 4, "0|0|H|STOP 0|3|V|POT", "no answer uses every letter")]
    [InlineData("STOP", 4, 4, "0|0|H|STOP 0|0|V|SPOT", "the shortest answer has 4 letters")]
    [InlineData("STOP", 3, 4, "0|0|HA|STOP 0|3|V|POT", "only the last answer may carry coins")]
    [InlineData("SPOTS", 4, 5, "0|0|H|SPOTS 0|1|V|POTS", "too many words with an added S")]
    [InlineData("STOEP", 3, 5, "0|0|H|STOEP 0|4|V|POT", "is no word for a grid")]
    [InlineData("STOP", 3, 4, "0|0|H|STOP 0|3|D|POT", "can't read the answer")]
    [InlineData("STOP", 3, 4, "0|0|H|STOP 0|300|V|POT", "can't read the answer")]
    [InlineData("DIET", 4, 4, "0|0|H|TIDE 0|3|V|EDIT", "the wheel seems to say die")]
    [InlineData("STOPE", 8, 9, "0|0|H|STOP 0|3|V|POET 3|3|H|TOPS 3|6|V|SPOT", "straggle")]
    [InlineData("EAT", 3, 3, "0|0|H|EAT 0|0|V|EAT", "the wheel EAT stood in level 1 already")]
    [InlineData("FRIEND", 4, 6, "0|0|H|FRIEND 0|0|V|FIND", "FRIEND stood in level 12 already")]
    public void MistakesInLevelsAreFound(string letters, int rows, int columns, string answers, string expected)
    {
        var subWorlds = ReadFirstSubWorlds();
        // The first place has levels 1 to 12, so index 1 of the second place is level 14. An
        // answer is row, column, direction and word: after "0|0|H|STOP", "0|3|V|POT" runs down
        // from the P in column 3, while "0|3|V|OPT" would put an O on that P.
        subWorlds[1][1] = new(14, letters, rows, columns, answers.Split(' '));
        // One mistake may break several rules, so other errors are allowed beside the expected
        // one.
        Assert.Contains(new LevelRules(Lexicon).FindErrors(subWorlds), error => error.Contains(expected) && error.StartsWith("level 14"));
    }

    [Fact]
    public void MistakesInTheOrderOfLevelsAreFound()
    {
        var rules = new LevelRules(Lexicon);
        // The unchanged levels must be free of errors, or the errors below could have causes other
        // than the changes.
        Assert.Empty(rules.FindErrors(ReadFirstSubWorlds()));

        var tooFewLevels = ReadFirstSubWorlds();
        tooFewLevels[1] = tooFewLevels[1][..17];
        Assert.Contains("level_0_1: 17 levels instead of 18", rules.FindErrors(tooFewLevels));

        var fallingDifficulty = ReadFirstSubWorlds();
        Array.Reverse(fallingDifficulty[1]);
        Assert.Contains("level_0_1: it doesn't end harder than it begins", rules.FindErrors(fallingDifficulty));

        var withoutCoins = ReadFirstSubWorlds();
        withoutCoins[1] = [.. withoutCoins[1].Select(static level => level with { Answers = [.. level.Answers.Select(RemoveCoins)] })];
        Assert.Contains("the first coin level comes after level 20", rules.FindErrors(withoutCoins));

        var withSmallLevel = ReadFirstSubWorlds();
        // Index 7 is level 20, because the second place begins with level 13. It gets the content
        // of level 19 but its own number, so that only the size is out of place.
        withSmallLevel[1][7] = withSmallLevel[1][6] with { Number = 20 };
        Assert.Contains($"level 20 ({withSmallLevel[1][7].Letters}): it is too small for this part of the road", rules.FindErrors(withSmallLevel));

        // Turns "0|0|HA|STOP" into "0|0|H|STOP". The word is the last part and has no "|" after
        // it, so an A at its end stays.
        static string RemoveCoins(string answer) => answer.Replace("A|", "|");
    }

    /// <summary>
    /// Reads the files again on each call, because the tests overwrite elements of the arrays.
    /// </summary>
    private static Level[][] ReadFirstSubWorlds() =>
        [.. LevelFiles.All.Take(2).Select(place => LevelFiles.Read(LevelFiles.GetPath(Root, place.World, place.Place)).ToArray())];

    /// <summary>
    /// The compiler fills in the path of this source file, and the root is two folders above it.
    /// The tests therefore need the sources at the place where they were compiled.
    /// </summary>
    private static string FindRoot([System.Runtime.CompilerServices.CallerFilePath] string here = "") =>
        Path.GetFullPath(Path.Combine(Path.GetDirectoryName(here)!, "..", ".."));
}
