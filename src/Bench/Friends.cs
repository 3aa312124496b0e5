using Quillet.Service;

namespace Quillet.Bench;

/// <summary>Measures the longest frame of the map without friends and with a hundred friends, and of an inbox full of gifts.</summary>
internal static class Friends
{
    private const int FriendCount = 100, GiftCount = 500, Level = 300;

    private static DataManager Data => AppFacade.Instance.GetDataManager;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        ExperiencedPlayer.SetNewestLevel(Level);
        Data.LevelData.UnlockedMapLevel = Level - 1;
        MeasureMap("the map alone");
        Data.FireBaseData.Friends = Enumerable.Range(0, FriendCount).ToDictionary(static i => $"{i}", CreateFriend);
        Data.FireBaseData.FireBaseFriendDownLoadFinished = true;
        MeasureMap($"with {FriendCount} friends");
        Data.FireBaseData.Gifts = [.. Enumerable.Range(0, GiftCount).Select(CreateGift)];
        Measurement.Print($"{GiftCount} gifts", $"open in the inbox with {GetFastest(OpenInbox):0.0} ms in the longest frame");
    });

    private static void MeasureMap(string name) =>
        Measurement.Print(name, $"opens with {GetFastest(OpenMap):0.0} ms in its longest frame, scrolls with {GetFastest(ScrollMap):0.0}");

    /// <summary>
    /// Repeats a measurement and returns the shortest time, because other programs and compiling the code can slow down single runs.
    /// </summary>
    private static double GetFastest(Func<double> measure) => Enumerable.Range(0, 4).Min(_ => measure());

    private static FBFriendItem CreateFriend(int i)
    {
        var (world, subWorld, level) = LevelPositions.FromNumber(Level - 50 + i);
        return new()
        {
            id = $"{i}", name = $"P{i}", photoUrl = PlayerAppearance.GetPictureName(i),
            world = $"{world}", subWorld = $"{subWorld}", level = $"{level}", score = $"{i * 100}",
        };
    }

    private static Gift CreateGift(int i) => new() { id = $"{i}", type = Gift.Coins, fromfbid = $"{i % FriendCount}", fromfbName = "Ann" };

    private static double OpenMap()
    {
        var loadTime = Measurement.GetDuration(static () => AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map));
        return Math.Max(loadTime, HeadlessGame.MeasureLongestFrame(200));
    }

    private static double ScrollMap()
    {
        // Scroll up once without using the result, and then measure how long scrolling down takes.
        Map.MeasureScrolling(Map.Up);
        return Map.MeasureScrolling(Map.Down);
    }

    private static double OpenInbox()
    {
        var sidebar = Stage.World.FindDeep<MapSidebar>()!;
        var openTime = Measurement.GetDuration(() => sidebar.ShowPanel(MapTab.Inbox));
        var longestFrame = HeadlessGame.MeasureLongestFrame(120);
        sidebar.HidePanel();
        HeadlessGame.PlayFrames(60);
        return Math.Max(openTime, longestFrame);
    }
}
