using System.Globalization;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Goes on the journey of the week: from the word map through so many wins and two losses, and back. It decides the levels without
/// playing them, touches all else like a player, and counts what it was given.
/// </summary>
internal sealed class JourneyRobot(string wins) : LevelRobot
{
    /// <summary>In place of a number of wins: it opens one gift after the other, for whoever kills the game meanwhile.</summary>
    public const string Gifts = "gifts";

    private const int FirstLevel = 21, Paid = 3, GivenUp = 7;

    private readonly HashSet<string> seen = [];
    private int wanted, won, lost;
    private Dictionary<int, int> owed = [], before = [];

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static PageBase? Page => PageManager.Instance?.Current is { isOpened: true } page && !Stage.Input.IsLocked ? page : null;
    private static Dictionary<int, int> Purse => TileProp.All.Select(static prop => prop.Id).Append(TileGamePropId.Quillet_Coin)
        .ToDictionary(static id => id, static id => TilePropManager.Instance.GetPropCount(id));

    protected override IEnumerator<Wait> Play()
    {
        wanted = int.TryParse(wins, CultureInfo.InvariantCulture, out var number) ? number : 12;
        yield return Wait.For(EnterLevel());
        if (wins == Gifts)
        {
            yield return Wait.For(OpenGifts());
            yield break;
        }
        TestLevel.Open($"{FirstLevel}");
        yield return Wait.Seconds(1);
        SkipMapGuides();
        // That one is to be seen.
        Hub.CanGuideClickEntrance = true;
        Player.CurrencyData.CreditBalance(1000);
        yield return Wait.For(ToMap());
        yield return Wait.For(TakeScreenshot("door"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Journey")!));
        yield return Wait.For(Expect("the islands", static () => Page is not null));
        owed = Purse;
        while (won < wanted || Page is not UITileGameStart || Hub.CheckPointGifts().Count > 0)
        {
            yield return Wait.For(Expect("a page", static () => Page is not null && !TestAdLibrary.IsShowing));
            yield return Wait.Seconds(0.3f);
            if (Page is { } page) yield return Wait.For(Answer(page));
        }
        yield return Wait.Seconds(1);
        foreach (var (id, has) in Purse)
            if (has != owed[id]) Fail($"{has} of {id} where {owed[id]} were owed");
        Print($"{won} levels won, {lost} lost; level {Hub.CurLevel}, {HeartManager.Instance.Count} hearts, gifts opened at {string.Join(", ", Hub.OpenedGifts)}");
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(Expect("the word map", static () => Stage.Scenes.Active == SceneNames.Map));
        yield return Wait.Seconds(2);
        yield return Wait.For(TakeScreenshot("back"));
    }

    private IEnumerator<Wait> Answer(PageBase page)
    {
        var name = page.pageConfig.Name;
        if (page is LevelPage) yield return Wait.For(Decide());
        // That of a level which was lost at once still lies below.
        else if (PageManager.Instance!.Guide is { } guide && guide.Parent == page.Node)
        {
            yield return Wait.For(TakeScreenshot($"guide-{name}"));
            if (page is UITileGameStart) before = Purse;
            yield return Wait.For(Tap(guide.Children.OfType<Button>().Last()));
        }
        else if (page is UITileGameStart)
        {
            // A gift may be about to open.
            yield return Wait.Seconds(0.8f);
            if (Page != page || won > 0 && Hub.CheckPointGifts().Count > 0) yield break;
            if (seen.Add($"{name}{won}")) yield return Wait.For(TakeScreenshot($"islands-{Hub.CurLevel}"));
            before = Purse;
            if (won < wanted) yield return Wait.For(Tap(page.Node.FindDeep("Play")!));
        }
        else
        {
            if (seen.Add(name)) yield return Wait.For(TakeScreenshot(name));
            var goesOn = page is UITileSlotFull && won == Paid;
            if (goesOn) owed[TileGamePropId.Quillet_Coin] -= Hub.CurrentRun!.PlayOnPrice.rewardCount;
            var button = page.Node.FindDeep(page is UITileSlotFull ? goesOn ? "RightBtn" : "LeftBtn" : "Claim")!;
            yield return Wait.For(Tap(button));
            if (goesOn) before = Purse;
            if (page is UITileGameSuccess) yield return Wait.For(Film());
        }
        yield return Wait.Seconds(0.4f);
    }

    private IEnumerator<Wait> Decide()
    {
        var run = Hub.CurrentRun!;
        // Its lessons may have brought props.
        foreach (var (id, has) in Purse) owed[id] += has - before.GetValueOrDefault(id, has);
        before = Purse;
        if (lost == 0 && won == Paid || lost == 1 && won == GivenUp)
        {
            lost++;
            run.Lose(SlotFullPageMode.Failed, 3, static () => { });
        }
        else
        {
            won++;
            Owe(run.LevelConfig!.LevelReward);
            if (run.LevelConfig.Checkpoint == 1) Owe(run.LevelConfig.CheckpointReward);
            run.Win();
        }
        yield return Wait.Seconds(0.5f);
    }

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
                    if (islands.Node.FindDeep<JourneyMap>()?.GetMapItemByLevelId(next) is UIMapItemCheck gift) yield return Wait.For(TapImmediately(GetScreenPosition(gift.Gift)));
            }
            yield return Wait.Frame;
        }
        Print("all");
    }

    private void Owe(string rewards)
    {
        foreach (var (id, count) in CommonMethod.TryParseStringToRewardItemDataList(rewards))
            if (owed.ContainsKey(id)) owed[id] += count;
    }

    /// <summary>The first flight, picture by picture.</summary>
    private IEnumerator<Wait> Film()
    {
        if (!seen.Add("flight")) yield break;
        yield return Wait.Until(static () => PageManager.Instance?.Current is UITileGameStart);
        yield return Wait.Seconds(0.9f);
        for (var moment = 0; moment < 10; moment++)
        {
            yield return Wait.Seconds(0.07f);
            yield return Wait.For(TakeScreenshot("flight"));
        }
    }

    private IEnumerator<Wait> ToMap()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map && !StaticUI.Instance.halloweenMapLoading.Inloading));
        yield return Wait.Seconds(3);
    }
}
