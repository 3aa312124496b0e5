using System.Globalization;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays the puzzle game of the week: goes there from the map, wins a number of levels, loses two, and returns. It ends the levels by code,
/// but taps everything else like a player, and checks that it got all rewards.
/// </summary>
internal sealed class JourneyRobot(string wins) : LevelRobot
{
    /// <summary>Used in place of the number of wins: only opens the gifts, for tests that kill the game meanwhile.</summary>
    public const string GiftsOnly = "gifts";

    private const int FirstLevel = 21;

    /// <summary>The numbers of wins before the two lost levels. The robot pays to continue the first one, and gives up the second.</summary>
    private const int WinsBeforeContinued = 3, WinsBeforeGivenUp = 7;

    /// <summary>The names of the screenshots that need no repetition.</summary>
    private readonly HashSet<string> takenScreenshots = [];

    private int targetWins, wonLevels, lostLevels;

    /// <summary>How many of each prop the player should have, and had when the last page or level was left.</summary>
    private Dictionary<int, int> expectedProps = [], lastProps = [];

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static PageBase? Page => PageManager.Instance?.Current is { isOpened: true } page && !Stage.Input.IsLocked ? page : null;
    private static Dictionary<int, int> PropCounts => TileProp.All.Select(static prop => prop.Id).Append(TileGamePropId.Quillet_Coin)
        .ToDictionary(static id => id, static id => TilePropManager.Instance.GetPropCount(id));

    protected override IEnumerator<Wait> Play()
    {
        targetWins = int.TryParse(wins, CultureInfo.InvariantCulture, out var number) ? number : 12;
        yield return Wait.For(EnterNewestLevel());
        if (wins == GiftsOnly)
        {
            yield return Wait.For(OpenGifts());
            yield break;
        }
        TestLevel.Open($"{FirstLevel}");
        yield return Wait.Seconds(1);
        SkipMapGuides();
        // The lesson about the journey's button is part of the test.
        Hub.CanGuideClickEntrance = true;
        Player.CurrencyData.CreditBalance(1000);
        yield return Wait.For(GoToMap());
        yield return Wait.For(TakeScreenshot("door"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Journey")!));
        yield return Wait.For(Expect("the islands", static () => Page is not null));
        expectedProps = PropCounts;
        while (wonLevels < targetWins || Page is not UITileGameStart || Hub.CheckPointGifts().Count > 0)
        {
            yield return Wait.For(Expect("a page", static () => Page is not null && !TestAdLibrary.IsShowing));
            yield return Wait.Seconds(0.3f);
            if (Page is { } page) yield return Wait.For(LeavePage(page));
        }
        yield return Wait.Seconds(1);
        foreach (var (id, count) in PropCounts)
            if (count != expectedProps[id]) Fail($"the player has {count} of the prop {id} instead of {expectedProps[id]}");
        Print($"{wonLevels} levels won, {lostLevels} lost; level {Hub.CurLevel}, "
            + $"{HeartManager.Instance.Count} hearts, gifts opened at {string.Join(", ", Hub.OpenedGifts)}");
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(Expect("the word map", static () => Stage.Scenes.Active == SceneNames.Map));
        yield return Wait.For(TakeScreenshot("back", delay: 2));
    }

    /// <summary>Continues from a page: ends the level that it shows, or taps a button.</summary>
    private IEnumerator<Wait> LeavePage(PageBase page)
    {
        var name = page.pageConfig.Name;
        if (page is LevelPage) yield return Wait.For(EndLevel());
        // Ignores the guide of another page: one of a level that was lost at once may still exist below this page.
        else if (PageManager.Instance!.Guide is { } guide && guide.Parent == page.Node)
        {
            yield return Wait.For(TakeScreenshot($"guide-{name}"));
            if (page is UITileGameStart) lastProps = PropCounts;
            yield return Wait.For(Tap(guide.Children.OfType<Button>().Last()));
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
        // A gift may open by itself.
        yield return Wait.Seconds(0.8f);
        if (Page != islands || wonLevels > 0 && Hub.CheckPointGifts().Count > 0) yield break;
        if (takenScreenshots.Add($"islands-{wonLevels}")) yield return Wait.For(TakeScreenshot($"islands-{Hub.CurLevel}"));
        lastProps = PropCounts;
        if (wonLevels < targetWins) yield return Wait.For(Tap(islands.Node.FindDeep("Play")!));
    }

    /// <summary>Pays to continue the first lost level, and gives up the second one.</summary>
    private IEnumerator<Wait> AnswerOffer(PageBase page)
    {
        if (wonLevels != WinsBeforeContinued)
        {
            yield return Wait.For(Tap(page.Node.FindDeep("LeftBtn")!));
            yield break;
        }
        expectedProps[TileGamePropId.Quillet_Coin] -= Hub.CurrentRun!.PlayOnPrice.rewardCount;
        yield return Wait.For(Tap(page.Node.FindDeep("RightBtn")!));
        lastProps = PropCounts;
    }

    /// <summary>Wins or loses the current level without playing it.</summary>
    private IEnumerator<Wait> EndLevel()
    {
        var run = Hub.CurrentRun!;
        // The lessons of the level may have given the player props.
        foreach (var (id, count) in PropCounts) expectedProps[id] += count - lastProps.GetValueOrDefault(id, count);
        lastProps = PropCounts;
        var shouldLose = lostLevels == 0 && wonLevels == WinsBeforeContinued || lostLevels == 1 && wonLevels == WinsBeforeGivenUp;
        if (shouldLose)
        {
            lostLevels++;
            run.Lose(SlotFullPageMode.Failed, 3, static () => { });
        }
        else
        {
            wonLevels++;
            AddExpectedProps(run.LevelConfig!.LevelReward);
            if (run.LevelConfig.Checkpoint == 1) AddExpectedProps(run.LevelConfig.CheckpointReward);
            run.Win();
        }
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Opens all gifts on the islands, and prints the level of each before.</summary>
    private IEnumerator<Wait> OpenGifts()
    {
        Hub.CanGuideActivityOpen = Hub.CanGuideQuickEnterLevel = false;
        Hub.CurLevel = Hub.MaxReachLevel = Hub.EndLevelId + 1;
        Hub.EnterScene();
        while (Hub.CheckPointGifts().Count > 0)
        {
            if (Page is UITileGameReward reward) yield return Wait.For(Tap(reward.Node.FindDeep("Claim")!));
            else if (Page is UITileGameStart islands && Hub.CheckPointGifts() is [var next, ..])
            {
                Print($"{next}");
                islands.Node.FindDeep<JourneyMap>()!.ScrollTo(next, 0.1f);
                yield return Wait.Seconds(0.3f);
                for (var i = 0; i < 3; i++)
                    if (islands.Node.FindDeep<JourneyMap>()?.FindMapItem(next) is UIMapItemCheck gift)
                        yield return Wait.For(TapImmediately(GetScreenPosition(gift.Gift)));
            }
            yield return Wait.Frame;
        }
        Print("all");
    }

    /// <summary>Adds rewards to what the player should have.</summary>
    private void AddExpectedProps(string rewards)
    {
        foreach (var (id, count) in CommonMethod.TryParseStringToRewardItemDataList(rewards))
            if (expectedProps.ContainsKey(id)) expectedProps[id] += count;
    }

    /// <summary>Films the first time that rewards fly to the map.</summary>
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
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map && !IsCurtainClosed));
        yield return Wait.Seconds(3);
    }
}
