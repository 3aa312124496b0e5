/*
 * Gives the parsers and formatters of the puzzle games good and broken text, and compares the
 * result with what is expected. Broken input leads to a partial or default value, and the theories
 * also state how many errors are logged, which AssertErrors checks.
 */
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>Text formats in the tables and stored values of the puzzle games.</summary>
public class PuzzleGameTextTests : StageTest
{
    /// <summary>
    /// Compares the exact number, so 0 also proves that a parser stayed silent. Clears the list
    /// afterwards.
    /// </summary>
    private void AssertErrors(int count)
    {
        Assert.Equal(count, Errors.Count);
        Errors.Clear();
    }

    /// <summary>
    /// Only entries closed by a semicolon count, so the last one of "19002,1;19004,2" is dropped
    /// silently. A third field is ignored. An unreadable entry logs an error and ends the parsing,
    /// which loses 19004 after "oops".
    /// </summary>
    [Theory]
    [InlineData("19002,1;19004,2;", "19002x1 19004x2", 0)]
    [InlineData("19002,1;19004,2", "19002x1", 0)]
    [InlineData("19002,1,9;", "19002x1", 0)]
    [InlineData(";", "", 1)]
    [InlineData("", "", 0)]
    [InlineData("19002,1;oops;19004,2;", "19002x1", 1)]
    public void RewardsAreParsed(string text, string rewards, int errors)
    {
        var items = CommonMethod.TryParseStringToRewardItemDataList(text);
        Assert.Equal(rewards, string.Join(' ', items.Select(static item => $"{item.rewardId}x{item.rewardCount}")));
        AssertErrors(errors);
    }

    /// <summary>
    /// Both ends of a range are included. A reversed range gives nothing, without an error, while a
    /// gap between commas gives 0 and an error.
    /// </summary>
    [Theory]
    [InlineData("1,3-5,9", "1 3 4 5 9", 0)]
    [InlineData("5-3", "", 0)]
    [InlineData("1,,2", "1 0 2", 1)]
    [InlineData("", "", 0)]
    public void RangesAreParsed(string text, string numbers, int errors)
    {
        Assert.Equal(numbers, string.Join(' ', CommonMethod.ParseNumbersAndRanges(text, ',', '-')));
        AssertErrors(errors);
    }

    [Fact]
    public void DatesAreFormattedAndParsed()
    {
        var date = new DateTime(2024, 3, 5, 7, 8, 9);
        Assert.Equal("2024/3/05 07:08:09", CommonMethod.DateTimeToString(date, CommonMethod.DATETIME_FORMAT));
        Assert.Equal(date, CommonMethod.TryParseDateTime("2024/03/05 07:08:09", CommonMethod.DATETIME_FORMAT));
        // Parsing needs a day of two digits. Otherwise the result is the first day of 1970, not an
        // exception.
        Assert.Equal(new(1970, 1, 1), CommonMethod.TryParseDateTime("2024/3/5 07:08:09", CommonMethod.DATETIME_FORMAT));
        // A stored count has the form day:count. On the same day 3 becomes 4, an older day or an
        // empty text starts at 1, and unreadable text is returned unchanged.
        Assert.Equal(["20240305:1", "20240305:4", "20240305:1", "no count"],
            new[] { "", "20240305:3", "20240304:3", "no count" }.Select(count => CommUtil.IncreaseDailyCount(count, date)));
        Assert.Equal(3, CommUtil.GetDailyCount("20240305:3", date));
        Assert.Equal(0, CommUtil.GetDailyCount("20240304:3", date));
    }

    [Fact]
    public void EachPropHasAnEventNameForItsVideo()
    {
        Assert.All(TileProp.All, static prop => Assert.Equal(prop.Id, CommonMethod.GetPropIdByEventName(CommonMethod.GetEventNameByPropId(prop.Id))));
        // Hearts have no event name of their own and get the error name.
        Assert.Equal("Tile_Reward_Error", CommonMethod.GetEventNameByPropId(TileGamePropId.TILE_HEART_ID));
        Assert.Equal(TileGamePropId.Quillet_Coin, CommonMethod.GetPropIdByEventName("tile_reward_shuffle"));
    }

    /// <summary>
    /// Numbers below 1000 stay as they are. Above, digits sets the decimals, and zeros are kept:
    /// 1000 with one digit gives "1.0K".
    /// </summary>
    [Theory]
    [InlineData(999, 1, "999"), InlineData(1000, 1, "1.0K"), InlineData(1050, 2, "1.05K"), InlineData(2_500_000, 1, "2.5M"),
        InlineData(1_234_567_890, 2, "1.23B")]
    public void LargeNumbersAreAbbreviated(int number, int digits, string text) => Assert.Equal(text, CommUtil.ShortenNumber(number, digits));

    [Fact]
    public void FilesAreStoredOnlyUnderSafeNames()
    {
        // The name points two folders up. It must be refused without an exception.
        FileUtils.CreateFile(FileUtils.TextPathName, "../../outside", [1]);
        Assert.False(File.Exists(Path.Combine(DataFolder, "outside")));
        CommUtil.CacheText("card", "text"u8.ToArray());
        Assert.Equal("text", CommUtil.LoadCachedText("card"));
        CommUtil.CacheText("picture", "no picture"u8.ToArray());
        // The bytes are no picture, so loading gives null, and the stored entry must be gone
        // afterwards.
        Assert.Null(FileUtils.LoadTexture(FileUtils.TextPathName, "picture"));
        Assert.False(CommUtil.IsTextCached("picture"));
    }
}
