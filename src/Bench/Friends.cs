using System.Diagnostics;
using Quillet.Service;

namespace Quillet.Bench;

/// <summary>The map without friends and with a hundred, and an inbox that they have filled.</summary>
internal static class Friends
{
    private const int Many = 100, Gifts = 500, Level = 300;

    private static DataManager Player => AppFacade.Instance.GetDataManager;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(Level);
        Player.LevelData.UnlockedMapLevel = Level - 1;
        MeasureMap("the map alone");
        Player.FireBaseData.listFriend = Enumerable.Range(0, Many).ToDictionary(static i => $"{i}", Friend);
        Player.FireBaseData.FireBaseFriendDownLoadFinished = true;
        MeasureMap($"with {Many} friends");
        Player.FireBaseData.Gifts = [.. Enumerable.Range(0, Gifts)
            .Select(static i => new Gift { id = $"{i}", type = Gift.Coins, fromfbid = $"{i % Many}", fromfbName = "Ann" })];
        Console.WriteLine($"{Gifts} gifts          open in the inbox with {Best(OpenInbox):0.0} ms in the longest frame");
    });

    private static void MeasureMap(string name) =>
        Console.WriteLine($"{name,-18} opens with {Best(OpenMap):0.0} ms in its longest frame, scrolls with {Best(ScrollMap):0.0}");

    /// <summary>Of some tries, since other programs disturb them, and the first one lets the runtime compile.</summary>
    private static double Best(Func<double> measure) => Enumerable.Range(0, 4).Min(_ => measure());

    private static FBFriendItem Friend(int i)
    {
        var (world, subWorld, level) = LevelData.FromAbsoluteLevel(Level - 50 + i);
        return new()
        {
            id = $"{i}", name = $"P{i}", photoUrl = PlayerAppearance.GetPictureName(i),
            world = $"{world}", subWorld = $"{subWorld}", level = $"{level}", score = $"{i * 100}",
        };
    }

    private static double OpenMap() => Math.Max(Time(static () => AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map)), Longest(200));

    private static double ScrollMap()
    {
        Map.MeasureScrolling(1);
        return Map.MeasureScrolling(-1);
    }

    private static double OpenInbox()
    {
        var bar = Stage.World.FindDeep<MapSidebar>()!;
        var longest = Math.Max(Time(() => bar.ShowPanel(MapTab.Inbox)), Longest(120));
        bar.HidePanel();
        Longest(60);
        return longest;
    }

    private static double Longest(int frames) => Enumerable.Range(0, frames).Max(static _ => Map.MeasureFrame());

    private static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
