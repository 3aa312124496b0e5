/*
 * Opens the map at several screen sizes and newest levels, fills both columns of doors up to
 * MostDoors, and checks that no level is covered by a door. Doors, levels and the tab bar are all
 * converted to screen coordinates by OnScreen, so that Meet can compare nodes with different
 * parents.
 */
namespace Quillet.Tests.Map;

/// <summary>What stands around the map on its fullest day.</summary>
public sealed class DoorsTests : GameTest
{
    private const int MostDoors = 4;

    private static Rect OnScreen(Node node)
    {
        var (low, high) = (Picking.LocalToScreen(node, node.Rect.Min), Picking.LocalToScreen(node, node.Rect.Max));
        return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    /// <summary>
    /// The comparisons are strict, so rectangles that only share an edge don't meet: one from 0 to
    /// 10 and one from 10 to 20 are apart.
    /// </summary>
    private static bool Meet(Rect a, Rect b) => a.X < b.Max.X && b.X < a.Max.X && a.Y < b.Max.Y && b.Y < a.Max.Y;

    /// <summary>
    /// Returns the node itself before its descendants, and leaves out what is inactive.
    /// </summary>
    private static IEnumerable<Node> All(Node from) => from.Children.SelectMany(All).Prepend(from).Where(static node => node.ActiveInHierarchy);

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(590, 1280)]
    [InlineData(900, 900)]
    [InlineData(1280, 800)]
    public void NoLevelLiesUnderADoor(int width, int height)
    {
        StartGame();
        Stage.Screen.Resize((width, height), 1);
        var player = AppFacade.Instance.GetDataManager;
        player.PlayerData.MapDailyGuidIsShowed = player.GuideData.ButterflyEnterBtnClicked.Value = true;
        foreach (var newest in new[] { 60, 200, 355 })
        {
            (player.LevelData.UnlockedWorld, player.LevelData.UnlockedSubWorld, player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(newest);
            AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
            PlayUntil(static () => MapWorld.main?.currentLevel is not null);
            PlayFor(2);
            var columns = All(Stage.World).Where(static node => node.Name == "Doors").Select(static node => node.Children[0]).ToList();
            Assert.Equal(2, columns.Count);
            foreach (var column in columns)
            {
                // Checks the number of real doors before practice signs are added, since
                // afterwards it would say nothing about the map.
                Assert.InRange(All(column).OfType<SideButton>().Count(), 1, MostDoors);
                // A practice sign for each room that isn't open.
                while (All(column).OfType<SideButton>().Count() < MostDoors) column.Add(new SideButton("ui/icon-puzzle", "Practice"));
            }
            // Gives the columns time to arrange the added signs before their places are measured.
            PlayFor(0.1f);
            var doors = All(Stage.World).OfType<SideButton>().Select(OnScreen).ToList();
            var levels = All(Stage.World).Where(static node => node.Get<MapNormalLevel>() is not null).ToList();
            Assert.NotEmpty(levels);
            var bar = OnScreen(Stage.World.FindDeep<TabBar>()!);
            foreach (var level in levels)
            {
                var place = OnScreen(level);
                // Levels centred below the bar's Max.Y value are not checked against the doors.
                if (place.Center.Y < bar.Max.Y) continue;
                Assert.False(doors.Exists(door => Meet(door, place)), $"{level.Name} of {newest} lies under a door");
            }
        }
    }
}
