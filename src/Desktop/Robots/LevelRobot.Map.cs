namespace Quillet.Desktop.Robots;

// Opens the map, and prepares what it shows.
internal abstract partial class LevelRobot
{
    /// <summary>The tutorial that points to something on the map, or null. A tap anywhere closes it.</summary>
    protected static Node? MapTutorial => Stage.World.FindDeep(nameof(HalloweenGuid));

    /// <summary>The panel at the side of the map, or null while it is closed.</summary>
    protected static MapSidebar? OpenSidebar => Stage.World.FindDeep<MapSidebar>() is { OpenTab: >= 0 } sidebar ? sidebar : null;

    /// <summary>Loads the map at once, without the curtain that usually covers a change of the scene.</summary>
    protected IEnumerator<Wait> LoadMap()
    {
        SceneLoader.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => MapWorld.Main?.currentLevel is not null));
    }

    /// <summary>Loads the map like the game does when a player returns to it, and waits until the curtain has opened.</summary>
    protected IEnumerator<Wait> LoadMapBehindCurtain()
    {
        var oldSidebar = Stage.World.FindDeep<MapSidebar>();
        SceneLoader.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map",
            () => Stage.World.FindDeep<MapSidebar>() is { } sidebar && sidebar != oldSidebar && !IsCurtainClosed));
    }

    /// <summary>Loads the map, and waits until a dialog that opens by itself has had time to appear.</summary>
    protected IEnumerator<Wait> LoadMapWithPopups()
    {
        yield return Wait.For(LoadMap());
        yield return Wait.Seconds(4);
    }

    /// <summary>
    /// Returns the next node to tap on the map: a dialog or tutorial that covers the map, otherwise the newest level. Null if there is nothing to tap
    /// yet.
    /// </summary>
    private static Node? FindNodeOnMap()
    {
        var cover = Stage.World.FindDeep("SubGuide") ?? FindCloseButton() ?? MapTutorial ?? OpenSidebar?.Node.FindDeep("Close");
        if (cover is not null) return cover;
        if (MapWorld.Main?.currentLevel?.Node is not { } level) return null;
        var isCovered = Picking.FindFrontMost(GetScreenPosition(level)) != level;
        return isCovered ? null : level;
    }

    /// <summary>Sets the newest level that the player has reached, but doesn't open that level.</summary>
    protected static void SetNewestLevel(int level)
    {
        var levels = Player.LevelData;
        (levels.UnlockedWorld, levels.UnlockedSubWorld, levels.UnlockedLevel) = LevelPositions.FromNumber(level);
    }

    /// <summary>Marks all tutorials of the map as seen and the daily gifts as collected, so that they don't open.</summary>
    protected static void SkipMapTutorials()
    {
        var tutorials = Player.GuideData;
        tutorials.Events.Value = true;
        tutorials.Quests.Value = true;
        tutorials.ButterflyEnterBtnClicked.Value = true;
        Player.PlayerData.MapDailyGuidIsShowed = true;
        Player.PlayerData.LastDailySignClaimDate = new(2100, 1, 1);
        PuzzleGames.CanGuideClickEntrance = false;
    }

    /// <summary>Sets the clock to noon (UTC) of a later day.</summary>
    protected static void SkipToNoon(int daysAhead) =>
        Stage.Clock.SetNow(new DateTimeOffset(Stage.Clock.UtcNow.Date, TimeSpan.Zero).AddDays(daysAhead).AddHours(12));

    /// <summary>Sets the clock to the next occurrence of a day of the week. If that is today, the clock moves by a whole week.</summary>
    protected static void SkipToNext(DayOfWeek day)
    {
        do Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        while (Stage.Clock.UtcNow.DayOfWeek != day);
    }

    /// <summary>Takes the lives of the current mode from the player. The offers of lives close by themselves while there are any.</summary>
    protected static void UseAllLives()
    {
        while (Lives.Current.Count > 0) Lives.Current.UseLife();
    }

    /// <summary>Adds stars to the calendar of the daily puzzles for most days, as if the player had played for some weeks.</summary>
    protected static void FillCalendar()
    {
        for (var day = 1; day < 40; day++)
        {
            var date = DailyPuzzle.Today.AddDays(-day);
            var wasSkipped = day % 6 == 0;
            if (wasSkipped || DailyPuzzle.IsWon(date)) continue;
            var stars = day % 3 + 1;
            CUtils.SetDailyStars(date.Year, date.Month, date.Day, stars);
        }
    }
}
