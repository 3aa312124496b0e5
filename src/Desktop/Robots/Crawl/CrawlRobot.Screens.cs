/*
 * Supplies the catalogue of screens that the robot works through, each pairing a name with a
 * coroutine that brings the game there. Play filters the combined list by name or by IsShort, and
 * TestScreens then runs the entries one after another. Open starts an entry's coroutine again
 * whenever a press has led away from the screen, so each one must work repeatedly and from
 * wherever the last press ended. Entries with a start event go to TestDuringEvent instead of
 * TestScreen, and are left out of the passes without coins or service.
 */
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// Lists the screens that the robot tests.
internal sealed partial class CrawlRobot
{
    /// <summary>
    /// Play also sets the player's newest level to this number before any screen opens, so the
    /// entries that open it depend on that step.
    /// </summary>
    private const int Level = 100;

    /// <summary>
    /// The order here is the order of testing, even if the names are passed in another order.
    /// HasScreens compares the requested names with these exactly.
    /// </summary>
    private static IEnumerable<TestedScreen> AllScreens =>
        [.. WordGameScreens, .. PuzzleGameScreens, .. PageAndDialogScreens, .. ScreensWithEvents];

    /// <summary>
    /// IsPopup makes TestScreen treat the dialog in front as the tested screen, so it reopens the
    /// entry once that dialog closes. Without it, the scene or page behind counts.
    /// </summary>
    private static IEnumerable<TestedScreen> WordGameScreens =>
    [
        new("road", static robot => robot.OpenLevelAndClosePopups(Level)) { IsShort = true },
        new("map", static robot => robot.GoToMap()) { IsShort = true },
        new("bonus-words", static robot => robot.FindBonusWords()),
        new("won", static robot => robot.WinWordLevel()) { IsPopup = true },
        new("title", static _ => LoadScene(SceneNames.Login)),
        new("full-map", static robot => robot.FillMap()),
        new("first-map", static robot => robot.ShowFirstMapTutorial()),
        new("friends", static robot => robot.FillInbox()),
        new("ranking", static robot => robot.OpenRanking()),
        new("map-in-tournament", static robot => robot.GoToMapOn(DayOfWeek.Thursday)),
        new("map-in-nights", static robot => robot.GoToMapOn(month: 10, day: 24)),
        new("map-in-holiday", static robot => robot.GoToMapOn(month: 12, day: 24)),
        // Test the map on one day in each of four weeks, because the activities and offers change every week.
        .. new[] { 3, 10, 17, 24 }.Select(static day => new TestedScreen($"map-on-{day}", robot => robot.GoToMapOn(Stage.Clock.UtcNow.Month, day))),
        new("daily", static robot => robot.PlayDaily()),
        new("won-daily", static robot => robot.WinDaily()) { IsPopup = true },
        new("calendar", static _ => OpenCalendar()),
        new("gardens", static _ => LoadScene(SceneNames.ButterflyMap)),
        new("garden", static robot => robot.OpenLevelByName("b2-4")),
        new("lost-garden", static robot => robot.LoseGarden()) { IsShort = true },
        new("retry-garden", static robot => robot.GiveUpGarden()),
        new("nights", static robot => robot.GoToHalloweenMap()),
        new("night", static robot => robot.OpenLevelByName("h2-4")),
        new("journey", static robot => robot.GoToPostcards()),
        new("postcard", static robot => robot.OpenLevelByName("p1-4")),
        new("won-postcard", static robot => robot.WinPostcard()) { IsPopup = true },
        new("tournament", static robot => robot.GoToTournament()),
    ];

    /// <summary>
    /// A shipped game named "x" yields "x-lesson", "x-islands", "x" and "won-x"; the last two use
    /// level "x-12".
    /// </summary>
    private static IEnumerable<TestedScreen> PuzzleGameScreens =>
    [
        .. SideGame.Shipped.Select(static game => new TestedScreen($"{game.Name}-lesson", _ => OpenFirstLevel(game.Name))),
        .. SideGame.Shipped.Select(static game => new TestedScreen($"{game.Name}-islands", robot => robot.GoToIslands(game))),
        .. SideGame.Shipped.Select(static game => new TestedScreen(game.Name, robot => robot.OpenLevelByName($"{game.Name}-12"))),
        .. SideGame.Shipped.Select(static game => new TestedScreen($"won-{game.Name}", robot => robot.WinLevel($"{game.Name}-12")) { IsPopup = true }),
        new("gifts-on-islands", static robot => robot.GoToGiftOnIslands()),
        new("endless", static robot => robot.PlayEndless()) { IsShort = true },
    ];

    /// <summary>Screens that are tested together with an event, which starts just before each press.</summary>
    private static IEnumerable<TestedScreen> ScreensWithEvents =>
    [
        new("last-word", static robot => robot.OpenLevelAndClosePopups(Level), static () => FindRemainingWords())
        {
            // ExpectResult checks this after each press, and reports a fault if it is still false
            // after 12 rounds of waiting. Entries without it, such as "midnight", skip that check.
            HasExpectedResult = static () => CanTapNext,
        },
        new("leaving-road", static robot => robot.OpenLevelAndClosePopups(Level), static () => SceneLoader.LoadSceneAsync(SceneNames.Map))
        {
            HasExpectedResult = static () => Stage.Scenes.Active == SceneNames.Map,
        },
        new("leaving-map", static robot => robot.GoToMap(), static () => SceneLoader.LoadSceneAsync(SceneNames.Play))
        {
            HasExpectedResult = static () => Stage.Scenes.Active != SceneNames.Map,
        },
        new("midnight", static robot => robot.GoToMap(), SkipToMidnight),
        new("midnight-daily", static robot => robot.OpenFromMap("Daily"), SkipToMidnight),
    ];
}
