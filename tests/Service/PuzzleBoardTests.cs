/*
 * Checks which boards a GameService sends for the puzzle of a week, and that the tutorial boards
 * match those shipped with the game. The first test moves the clock by five weeks at a time and
 * compares the answers, the second only compares files.
 */
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>Each puzzle game returns every five weeks, with other boards. After fifteen weeks it has its first boards again.</summary>
public class PuzzleBoardTests
{
    [Theory]
    [InlineData("2026-10-12", "tile_3d_level_map.txt")]
    [InlineData("2026-10-19", "block_level.txt")]
    [InlineData("2026-10-26", "tile_game_level_asset.txt")] // tiles
    [InlineData("2026-11-02", "tile_game_level_asset.txt")] // flip
    [InlineData("2026-11-09", "tile_game_level_asset.txt")] // majiang
    public void AGameReturnsWithOtherBoards(string monday, string boards)
    {
        var now = DateTimeOffset.Parse(monday + "T12:00Z", System.Globalization.CultureInfo.InvariantCulture);
        using var service = new GameService(new() { ContentFolder = Path.Combine(Content.ContentTests.Root, "content", "service"), Now = () => now });
        var sets = new List<string>();
        // Four visits are 0, 35, 70 and 105 days after the first, so the last one is 15 weeks
        // later and must repeat it. An empty version file stands for a visit without boards from
        // the service, which happens once in three. A missing file becomes "missing", which fails
        // as JSON below.
        for (var visit = 0; visit <= 3; visit++, now = now.AddDays(35)) sets.Add(Ask("tile_version.txt") == "{}" ? "" : Ask(boards) ?? "missing");
        Assert.Equal(sets[0], sets[3]);
        Assert.Equal(3, sets.Distinct().Count());
        Assert.Single(sets[..3], "");
        Assert.All(sets.Where(static set => set != ""), static set => Assert.True(JObject.Parse(set).Count >= 24));

        string? Ask(string name)
        {
            var response = service.Handle(new("GET", "/TileConfig/" + name), TestContext.Current.CancellationToken).Result;
            return response.Status == 200 ? System.Text.Encoding.UTF8.GetString(response.Bytes) : null;
        }
    }

    /// <summary>The tutorials only work on their own boards, and new players may start in any week.</summary>
    [Theory]
    [InlineData("4-1")]
    [InlineData("4-2")]
    public void TutorialsOfTheBlocksKeepTheirBoards(string set)
    {
        var (shipped, sent) = (Read("config/tile/BlockLevels.json"), Read($"service/tiles/{set}/block_level.txt"));
        // Both sides are written out by the same code, so different spacing in the files doesn't
        // matter.
        Assert.Equal($"{shipped["1"]} {shipped["2"]}", $"{sent["1"]} {sent["2"]}");

        static JObject Read(string file) => JObject.Parse(File.ReadAllText(Path.Combine(Content.ContentTests.Root, "content", file)));
    }
}
