using System.Diagnostics;
using Quillet.Service;

namespace Quillet.Bench;

/// <summary>The map without friends and with a hundred, and an inbox that they have filled.</summary>
internal static class Friends
{
    private const int Many = 100, Gifts = 500, Level = 300;

    private static DataManager Player => AppFacade.Instance.GetDataManager;

    public static void Measure() => Headless.Play(static () =>
    {
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsolute(Level);
        Player.LevelData.UnlockedMapLevel = Level - 1;
        // The first one lets the runtime compile.
        OpenMap();
        Map.Scroll(-1);
        Console.WriteLine($"the map alone      opens with {OpenMap():0.0} ms in its longest frame, scrolls with {Map.Scroll(-1):0.0}");
        Player.FireBaseData.listFriend = Enumerable.Range(0, Many).ToDictionary(static i => $"{i}", Friend);
        Player.FireBaseData.FireBaseFriendDownLoadFinished = true;
        OpenMap();
        Map.Scroll(-1);
        Console.WriteLine($"with {Many} friends   opens with {OpenMap():0.0} ms in its longest frame, scrolls with {Map.Scroll(-1):0.0}");

        Player.FireBaseData.Gifts = [.. Enumerable.Range(0, Gifts).Select(static i => new Gift { id = $"{i}", type = Gift.Coins, fromfbid = $"{i % Many}", fromfbName = "Ann" })];
        OpenInbox();
        Console.WriteLine($"an inbox of {Gifts} gifts opens with {OpenInbox():0.0} ms in its longest frame");
    });

    private static FBFriendItem Friend(int i)
    {
        var (world, subWorld, level) = LevelData.FromAbsolute(Level - 50 + i);
        return new() { id = $"{i}", name = $"P{i}", photoUrl = Look.Picture(i), world = $"{world}", subWorld = $"{subWorld}", level = $"{level}", score = $"{i * 100}" };
    }

    private static double OpenMap()
    {
        var start = Stopwatch.GetTimestamp();
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        return Math.Max(Stopwatch.GetElapsedTime(start).TotalMilliseconds, Longest(300));
    }

    private static double OpenInbox()
    {
        var bar = Stage.World.FindIn<MapSidebar>()!;
        bar.ShowPanel(MapTab.Inbox);
        var longest = Longest(120);
        bar.HidePanel();
        Longest(120);
        return longest;
    }

    private static double Longest(int frames) => Enumerable.Range(0, frames).Max(static _ => Map.Step());
}
