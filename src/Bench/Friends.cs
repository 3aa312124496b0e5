using System.Diagnostics;
using Quillet.Service;

namespace Quillet.Bench;

/// <summary>Measures the longest frames of the map without friends and with a hundred, and of an inbox full of their gifts.</summary>
internal static class Friends
{
    private const int FriendCount = 100, Gifts = 500, Level = 300;

    private static DataManager Player => AppFacade.Instance.GetDataManager;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(Level);
        Player.LevelData.UnlockedMapLevel = Level - 1;
        MeasureMap("the map alone");
        Player.FireBaseData.listFriend = Enumerable.Range(0, FriendCount).ToDictionary(static i => $"{i}", CreateFriend);
        Player.FireBaseData.FireBaseFriendDownLoadFinished = true;
        MeasureMap($"with {FriendCount} friends");
        Player.FireBaseData.Gifts = [.. Enumerable.Range(0, Gifts)
            .Select(static i => new Gift { id = $"{i}", type = Gift.Coins, fromfbid = $"{i % FriendCount}", fromfbName = "Ann" })];
        Console.WriteLine($"{Gifts} gifts          open in the inbox with {GetShortest(OpenInbox):0.0} ms in the longest frame");
    });

    private static void MeasureMap(string name) =>
        Console.WriteLine($"{name,-18} opens with {GetShortest(OpenMap):0.0} ms in its longest frame, scrolls with {GetShortest(ScrollMap):0.0}");

    /// <summary>Repeats a measurement, because other programs can disturb it, and the first one includes the time to compile the code.</summary>
    private static double GetShortest(Func<double> measure) => Enumerable.Range(0, 4).Min(_ => measure());

    private static FBFriendItem CreateFriend(int i)
    {
        var (world, subWorld, level) = LevelData.FromAbsoluteLevel(Level - 50 + i);
        return new()
        {
            id = $"{i}", name = $"P{i}", photoUrl = PlayerAppearance.GetPictureName(i),
            world = $"{world}", subWorld = $"{subWorld}", level = $"{level}", score = $"{i * 100}",
        };
    }

    private static double OpenMap() => Math.Max(Time(static () => AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map)), MeasureLongestFrame(200));

    private static double ScrollMap()
    {
        Map.MeasureScrolling(1);
        return Map.MeasureScrolling(-1);
    }

    private static double OpenInbox()
    {
        var bar = Stage.World.FindDeep<MapSidebar>()!;
        var longest = Math.Max(Time(() => bar.ShowPanel(MapTab.Inbox)), MeasureLongestFrame(120));
        bar.HidePanel();
        MeasureLongestFrame(60);
        return longest;
    }

    private static double MeasureLongestFrame(int frames) => Enumerable.Range(0, frames).Max(static _ => Map.MeasureFrame());

    private static double Time(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
