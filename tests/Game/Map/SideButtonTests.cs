/*
 * Checks in several screen shapes that no side button lies over a level on the map. For each
 * player progress it opens the map, fills both columns up to the limit and compares the screen
 * rectangles of buttons and levels. The columns are filled by hand because the game itself may
 * show fewer buttons than the limit.
 */
namespace Quillet.Tests.Map;

/// <summary>The buttons at the sides of the map, with as many of them as possible.</summary>
public sealed class SideButtonTests : GameTest
{
    private const int MaxButtons = 4;

    private static Rect GetScreenRect(Node node)
    {
        // Both corners are converted, rather than one corner and the size, so the scale of the
        // node on screen is included.
        var min = Picking.LocalToScreen(node, node.Rect.Min);
        var max = Picking.LocalToScreen(node, node.Rect.Max);
        return new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }

    /// <summary>
    /// Edges that merely touch don't count: a button ending at X 100 and a level starting at 100
    /// don't overlap.
    /// </summary>
    private static bool Overlap(Rect a, Rect b) => a.X < b.Max.X && b.X < a.Max.X && a.Y < b.Max.Y && b.Y < a.Max.Y;

    /// <summary>
    /// Walks the whole tree, the root included, and drops nodes that are hidden themselves or
    /// through a parent.
    /// </summary>
    private static IEnumerable<Node> GetActiveNodes(Node root) =>
        root.Children.SelectMany(GetActiveNodes).Prepend(root).Where(static node => node.ActiveInHierarchy);

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(590, 1280)]
    [InlineData(900, 900)]
    [InlineData(1280, 800)]
    public void ButtonsCoverNoLevels(int width, int height)
    {
        StartGame();
        Stage.Screen.Resize((width, height), 1);
        Player.PlayerData.MapDailyGuidIsShowed = Player.GuideData.ButterflyEnterBtnClicked.Value = true;
        foreach (var newest in new[] { 60, 200, 355 })
        {
            SetNewestLevel(newest);
            OpenMap();
            PlayFor(2);
            var columns = GetActiveNodes(Stage.World).Where(static node => node.Name == "SideButtons").Select(static node => node.Children[0]).ToList();
            Assert.Equal(2, columns.Count);
            foreach (var column in columns)
            {
                // More than the maximum would end the loop below at once and go unnoticed, so it
                // fails here.
                Assert.InRange(GetActiveNodes(column).OfType<SideButton>().Count(), 1, MaxButtons);
                // Adds buttons until the side has as many as possible.
                while (GetActiveNodes(column).OfType<SideButton>().Count() < MaxButtons) column.Add(new SideButton("ui/icon-puzzle", "Practice"));
            }
            // Gives the layout time to place the added buttons before they are measured.
            PlayFor(0.1f);
            var buttons = GetActiveNodes(Stage.World).OfType<SideButton>().Select(GetScreenRect).ToList();
            var levels = GetActiveNodes(Stage.World).Where(static node => node.Get<MapNormalLevel>() is not null).ToList();
            // Without any level the loop below would pass without checking anything.
            Assert.NotEmpty(levels);
            var bar = GetScreenRect(Stage.World.FindDeep<TabBar>()!);
            foreach (var level in levels)
            {
                var levelRect = GetScreenRect(level);
                // Levels whose centre doesn't reach past the tab bar's Max.Y are left out.
                if (levelRect.Center.Y < bar.Max.Y) continue;
                Assert.False(buttons.Exists(button => Overlap(button, levelRect)), $"{level.Name} of {newest} lies under a button");
            }
        }
    }
}
