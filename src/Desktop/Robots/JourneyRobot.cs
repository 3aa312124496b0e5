using System.Globalization;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests the weekly puzzle game, whose levels are on islands. It wins and loses levels by code, but taps all buttons like a player, and checks the
/// rewards.
/// </summary>
internal sealed class JourneyRobot(string wins) : LevelRobot
{
    /// <summary>
    /// The argument with which the robot only opens gifts, instead of winning a number of levels. A test uses it to kill the game while gifts are
    /// opened.
    /// </summary>
    public const string GiftsOnly = "gifts";

    private const int FirstLevel = 21;

    /// <summary>After how many wins the robot loses a level and pays to continue.</summary>
    private const int WinsBeforeContinued = 3;

    /// <summary>After how many wins the robot loses another level and gives up.</summary>
    private const int WinsBeforeGivenUp = 7;

    /// <summary>The names of the screenshots that were already taken, to take each only once.</summary>
    private readonly HashSet<string> takenScreenshots = [];

    private readonly int targetWins = int.TryParse(wins, CultureInfo.InvariantCulture, out var number) ? number : 12;
    private int wonLevels;
    private int lostLevels;

    /// <summary>The props that the player should have. Created when the robot has entered the islands.</summary>
    private PropLedger props = null!;

    /// <summary>The open page. Null while no page is open or while the input is locked.</summary>
    private static PageBase? Page => PageManager.Instance?.Current is { isOpened: true } page && !Stage.Input.IsLocked ? page : null;

    /// <summary>Whether the robot has won all its levels, opened all gifts, and returned to the islands.</summary>
    private bool IsDone => wonLevels >= targetWins && Page is UITileGameStart && PuzzleGames.CheckPointGifts().Count == 0;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        if (wins == GiftsOnly)
        {
            yield return Wait.For(OpenGifts());
            yield break;
        }
        yield return Wait.For(EnterJourney());
        props = new();
        while (!IsDone)
        {
            yield return Wait.For(Expect("a page", static () => Page is not null && !TestAdLibrary.IsShowing));
            yield return Wait.Seconds(0.3f);
            if (Page is { } page) yield return Wait.For(LeavePage(page));
        }
        yield return Wait.Seconds(1);
        if (props.FindError() is { } error) Fail(error);
        Print($"{wonLevels} levels won, {lostLevels} lost; level {PuzzleGames.CurLevel}, "
            + $"{HeartManager.Instance.Count} hearts, gifts opened at {string.Join(", ", PuzzleGames.OpenedGifts)}");
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(ExpectScene(SceneNames.Map));
        yield return Wait.For(TakeScreenshot("back", delay: 2));
    }

    /// <summary>Opens the map of the word game, and from there the islands of the weekly puzzle game.</summary>
    private IEnumerator<Wait> EnterJourney()
    {
        TestLevel.Open($"{FirstLevel}");
        yield return Wait.Seconds(1);
        SkipMapTutorials();
        // Let the tutorial for the button "Journey" open, because it is part of the test.
        PuzzleGames.CanGuideClickEntrance = true;
        Player.CurrencyData.CreditBalance(1000);
        yield return Wait.For(GoToMap());
        yield return Wait.For(TakeScreenshot("door"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Journey")!));
        yield return Wait.For(Expect("the islands", static () => Page is not null));
    }

    /// <summary>Leaves the open page: ends the level if the page shows one, otherwise taps a button.</summary>
    private IEnumerator<Wait> LeavePage(PageBase page)
    {
        var name = page.pageConfig.Name;
        if (page is LevelPage) yield return Wait.For(EndLevel());
        // Only follow a tutorial that belongs to this page. A tutorial of the last level may still exist below the page.
        else if (PageManager.Instance!.Guide is { } tutorial && tutorial.Parent == page.Node)
        {
            yield return Wait.For(TakeScreenshot($"guide-{name}"));
            if (page is UITileGameStart) props.Remember();
            yield return Wait.For(Tap(tutorial.Children.OfType<Button>().Last()));
        }
        else if (page is UITileGameStart islands) yield return Wait.For(StartNextLevel(islands));
        else
        {
            if (takenScreenshots.Add(name)) yield return Wait.For(TakeScreenshot(name));
            if (page is UITileSlotFull) yield return Wait.For(AnswerOffer(page));
            else yield return Wait.For(Tap(page.Node.FindDeep("Claim")!));
            if (page is UITileGameSuccess) yield return Wait.For(FilmFlight());
        }
        yield return Wait.Seconds(0.4f);
    }

    private IEnumerator<Wait> StartNextLevel(UITileGameStart islands)
    {
        // Wait, because a gift may open by itself.
        yield return Wait.Seconds(0.8f);
        if (Page != islands || (wonLevels > 0 && PuzzleGames.CheckPointGifts().Count > 0)) yield break;
        if (takenScreenshots.Add($"islands-{wonLevels}")) yield return Wait.For(TakeScreenshot($"islands-{PuzzleGames.CurLevel}"));
        props.Remember();
        if (wonLevels < targetWins) yield return Wait.For(Tap(islands.Node.FindDeep("Play")!));
    }

    /// <summary>Answers the offer to continue a lost level: pays the first time, and gives up the second time.</summary>
    private IEnumerator<Wait> AnswerOffer(PageBase page)
    {
        if (wonLevels != WinsBeforeContinued)
        {
            yield return Wait.For(Tap(page.Node.FindDeep("LeftBtn")!));
            yield break;
        }
        props.PayCoins(PuzzleGames.CurrentRun!.PlayOnPrice.rewardCount);
        yield return Wait.For(Tap(page.Node.FindDeep("RightBtn")!));
        props.Remember();
    }

    /// <summary>Wins or loses the current level without playing it.</summary>
    private IEnumerator<Wait> EndLevel()
    {
        var run = PuzzleGames.CurrentRun!;
        // The tutorials of the level may have given props to the player.
        props.AcceptGifts();
        var winsBeforeNextLoss = lostLevels switch { 0 => WinsBeforeContinued, 1 => WinsBeforeGivenUp, _ => int.MaxValue };
        if (wonLevels == winsBeforeNextLoss)
        {
            lostLevels++;
            run.Lose(SlotFullPageMode.Failed, 3, static () => { });
        }
        else
        {
            wonLevels++;
            props.AddRewards(run.LevelConfig!.LevelReward);
            if (run.LevelConfig.Checkpoint == 1) props.AddRewards(run.LevelConfig.CheckpointReward);
            run.Win();
        }
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Opens all gifts on the islands one by one, and prints the level of each gift before opening it.</summary>
    private IEnumerator<Wait> OpenGifts()
    {
        PuzzleGames.CanGuideQuickEnterLevel = false;
        PuzzleGames.CanGuideActivityOpen = false;
        PuzzleGames.MaxReachLevel = PuzzleGames.EndLevelId + 1;
        PuzzleGames.CurLevel = PuzzleGames.EndLevelId + 1;
        PuzzleGames.EnterScene();
        while (PuzzleGames.CheckPointGifts().Count > 0)
        {
            if (Page is UITileGameReward reward) yield return Wait.For(Tap(reward.Node.FindDeep("Claim")!));
            else if (Page is UITileGameStart islands && PuzzleGames.CheckPointGifts() is [var next, ..])
            {
                Print($"{next}");
                islands.Node.FindDeep<JourneyMap>()!.ScrollTo(next, 0.1f);
                yield return Wait.Seconds(0.3f);
                // Tap the gift several times in quick succession.
                for (var tap = 0; tap < 3; tap++)
                    if (islands.Node.FindDeep<JourneyMap>()?.FindLevelButton(next) is UIMapItemCheck gift)
                        yield return Wait.For(TapImmediately(GetScreenPosition(gift.Gift)));
            }
            yield return Wait.Frame;
        }
        Print("all");
    }

    /// <summary>Takes screenshots of rewards that fly to the map. Does so only once.</summary>
    private IEnumerator<Wait> FilmFlight()
    {
        if (!takenScreenshots.Add("flight")) yield break;
        yield return Wait.Until(static () => PageManager.Instance?.Current is UITileGameStart);
        yield return Wait.Seconds(0.9f);
        yield return Wait.For(Film("flight"));
    }

    private IEnumerator<Wait> GoToMap()
    {
        SceneLoader.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(ExpectVisibleScene(SceneNames.Map));
        yield return Wait.Seconds(3);
    }
}
