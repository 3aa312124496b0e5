using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// One other game a day, beside the road. They take turns by the weekday; in the nights of Halloween it is those.
internal partial class MonthRobot
{
    protected const string Journey = "journey", Gardens = "gardens", Puzzle = "puzzle", Nights = "nights", Postcards = "postcards",
        Friends = "friends", Tournament = "tournament";
    /// <summary>Of the puzzle games one level in so many is lost, and play goes on for coins where there are so many times the price.</summary>
    private const int LostOneIn = 5, Spare = 3;

    public static readonly string[] Rooms = [Journey, Gardens, Puzzle, Nights, Postcards, Friends, Tournament];

    private readonly Dictionary<string, PuzzleRobot> players = [];
    private readonly PostcardsRobot traveller = new("");
    /// <summary>The games that today has had.</summary>
    protected readonly HashSet<string> playedToday = [];
    private bool visited;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static PageBase? Page => PageManager.Instance?.Current is { isOpened: true } page && !Stage.Input.IsLocked ? page : null;
    private static bool InTheNights => Stage.Scenes.Active == SceneNames.HolidayMap;

    /// <summary>Whether a day has a little of each game, in place of one of them.</summary>
    protected virtual bool PlaysAllGames => false;

    /// <summary>Whether the day has had enough of it, or the lives are used up.</summary>
    private bool PlayedOther => day.Other switch
    {
        Journey => HadEnough(3) || HeartManager.Instance.Count == 0 || !Hub.IsOpen || Hub.AllLevelFinished,
        Puzzle => DailyPuzzle.IsWon(DailyPuzzle.Today),
        Nights => HadEnough(5) || !Player.BigActivitysdata.localHalloweenData.isCanPlayHalloween() || (Player.PlayerData.HalloweenLifeCount == 0 && visited),
        Postcards => HadEnough(3) || !CanTravel,
        // Lives only come back there.
        Gardens => HadEnough(3) || (Player.PlayerData.LifeCount == 0 && visited) || !GardenIsOpen,
        _ => true,
    };

    private bool HadEnough(int levels) => only == "" && day.Others >= (PlaysAllGames ? 1 : levels);

    private static bool GardenIsOpen => Player.LevelData.ButterflyCurrentNeedPlaySubworld is var garden
        && Player.LevelData.GetButterflyUnlockLevel(garden) < Player.ButterflyData.GetSubworld(garden)?.levelCount;

    private static bool CanTravel => Player.GoldpigData is { IsStart: true, HasPassedAll: false };
    private bool Travels => day.Other == Postcards && !PlayedOther;

    private Node? OtherDoor()
    {
        if ((day.Other == "" || (PlaysAllGames && (PlayedOther || Door(day.Other) is null)))
            && Turn().FirstOrDefault(game => !playedToday.Contains(game) && Door(game) is not null) is { } next)
        {
            day.SetOtherGame(next);
            playedToday.Add(next);
        }
        return PlayedOther ? null : Door(day.Other);
    }

    /// <summary>Today's game, and what is played where it isn't open.</summary>
    private string[] Turn() => Stage.Clock.Now.DayOfWeek switch
    {
        _ when only != "" => [only],
        _ when PlaysAllGames => Rooms,
        DayOfWeek.Tuesday or DayOfWeek.Saturday => [Nights, Gardens, Journey, Puzzle],
        DayOfWeek.Thursday => [Nights, Puzzle, Journey, Gardens],
        _ => [Nights, Postcards, Journey, Gardens, Puzzle],
    };

    private static Node? Door(string game) => game switch
    {
        Journey when Hub.CanJoinActivity => Alive("Journey"),
        Gardens when GardenIsOpen => Alive("Gardens"),
        Puzzle when DailyPuzzle.IsUnlocked => Alive("Daily"),
        Nights when HalloweenEnter.IsOpen => Alive("Halloween"),
        Postcards when CanTravel => Alive("Postcards") ?? Alive("Events"),
        _ => null,
    };

    private static Node? Alive(string name) => Stage.World.FindDeep(name) is { ActiveInHierarchy: true } node ? node : null;

    /// <summary>On the map of the gardens, or of the nights.</summary>
    private IEnumerator<Wait> AmongButterflies()
    {
        if (Stage.World.FindDeep("Mask") is not null) yield break;
        yield return Wait.Seconds(1.5f);
        if (DialogController.instance?.current is not null) yield break;
        visited = true;
        var garden = Player.LevelData.ButterflyCurrentSubworld;
        var level = InTheNights ? Stage.World.FindDeep($"Level {Player.BigActivitysdata.localHalloweenData.playedLevel + 1}")
            : Stage.World.FindDeep($"Garden {garden + 1}")?.FindDeep($"Level {Player.LevelData.GetButterflyUnlockLevel(garden) + 1}");
        if (day.Other != (InTheNights ? Nights : Gardens) || PlayedOther || level is null) yield return Wait.For(Tap(Stage.World.FindDeep("Back")!));
        else yield return Wait.For(Tap(level));
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Boxes open first, also for who wants to go home.</summary>
    private IEnumerator<Wait> AmongPostcards()
    {
        if (Travels || PostcardsRobot.Map is not { mainMask.Active: false }) yield return Wait.For(AsHelper(traveller).ContinueOnMap());
        else yield return Wait.For(Tap(Stage.World.FindDeep("Back")!));
    }

    private IEnumerator<Wait> OnTheJourney()
    {
        if (PuzzleRobot.ActiveRun is { } run) yield return Wait.For(PlayLevel(run));
        else if (Page is UITileSlotFull question)
        {
            var price = Hub.CurrentRun!.PlayOnPrice;
            var least = price.rewardCount * (price.rewardId == TileGamePropId.Quillet_Coin ? Spare : 1);
            var goesOn = Hub.CurrentRun.CanPlayOn && TilePropManager.Instance.GetPropCount(price.rewardId) >= least;
            yield return Wait.For(Tap(question.Node.FindDeep(goesOn ? "RightBtn" : "LeftBtn")!));
        }
        else if (Page is UITileGameStart islands && PageManager.Instance!.Guide is null)
        {
            // A gift may be about to open.
            yield return Wait.Seconds(1);
            if (Page != islands || PageManager.Instance.Guide is not null || Hub.CheckPointGifts().Count > 0) yield break;
            if (PlayedOther) yield return Wait.For(Press(Key.Escape));
            else yield return Wait.For(Tap(islands.Node.FindDeep("Play")!));
        }
        else if (PuzzleRobot.FindContinueButton() is { } next)
        {
            yield return Wait.For(Tap(next));
        }
        else if (Page is not null and not LevelPage) yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.4f);
    }

    /// <summary>By whoever knows this game. Those never lose, as people do.</summary>
    private IEnumerator<Wait> PlayLevel(LevelRun run)
    {
        var game = SideGame.Current!.Name;
        if (!players.TryGetValue(game, out var player)) players[game] = player = (PuzzleRobot)Create($"{game}:1");
        if (run.PlayTime < 1 && OneIn(LostOneIn)) run.Lose(SlotFullPageMode.Failed, 3, static () => { });
        else yield return Wait.For(AsHelper(player).PlayLevel(run));
        if (!run.IsPlaying && !run.CanPlayOn) day.CountOtherLevel();
        yield return Wait.Seconds(0.5f);
    }
}
