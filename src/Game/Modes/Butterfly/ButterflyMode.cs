using GuideType = Quillet.Game.UserGuid.GuideType;
using QuitType = Quillet.Game.LevelData.ButterflyModeQuitType;

namespace Quillet.Game;

/// <summary>
/// The gardens: levels in which the player catches butterflies with a limited number of moves. Other modes with butterflies derive from this class.
/// </summary>
public class ButterflyMode : PlayMode
{
    private const string LandscapeName = "butterfly_1_1";

    /// <summary>The index of the first level that asks for confirmation when the player leaves it.</summary>
    private const int FirstGiveUpLevel = 5;

    private const int GardenCount = 30, MaxLevelsPerGarden = 9;
    private const float CounterHeight = 104, CounterY = -168;

    /// <summary>The current mode if it has butterflies. Otherwise, for example on the main map, the mode of the gardens.</summary>
    public static ButterflyMode CurrentOrDefault => PlayMode.Current as ButterflyMode ?? All.OfType<ButterflyMode>().First();

    // ---- the scenes ----

    public override LevelData.GameMode GameMode => LevelData.GameMode.ButterFly;
    public override GameType GameType => GameType.Butterfly;
    public override string Scene => SceneNames.Butterfly;
    public override string? Map => SceneNames.ButterflyMap;
    public override Func<Node>? MapFactory => ButterflyMapScene.Build;

    // ---- names in reports and stored data ----

    public override string ReportName => "butterfly_common";
    public override string MapReportName => "butterfly_map";
    public override string LevelKind => "butterfly";
    public override string GardenLevelName => $"{Level.ButterflyCurrentSubworld + 1}-{Level.GetCurrentUnlockLevel() + 1}";
    public override string? VideoReportName => "butterfly";
    public override string? MapVideoReportName => "butterfly_map_video";
    public override string PrefKeySuffix => "ButterFly";

    // ---- the current level ----

    public override int LevelNumber => Level.ButterFlyLevelIndex + 1;
    public override bool IsNewestLevel => Level.IsLastButterflyLevel();

    /// <summary>The points that the player has earned in the current level. A replayed level earns none, so its points are always 0.</summary>
    public override int Points
    {
        get => IsNewestLevel ? Data.ScoreData.ButterflyScore : 0;
        set
        {
            if (value == 0 || IsNewestLevel) Data.ScoreData.ButterflyScore = value;
        }
    }

    public override bool HasComboPoints => true;
    public override bool ShowsComboPoints => IsNewestLevel;

    // ---- differences between the modes with butterflies ----

    public virtual Lives Lives { get; } = new GardenLives();

    /// <summary>The name of the current level, such as "Level 2-4".</summary>
    public virtual string LevelTitle => $"{LanguageManager.Get("Common_Text_Level")} {Level.ButterflyCurrentSubworld + 1}-{Level.ButterflyCurrentLevel + 1}";

    /// <summary>The text that asks the player whether to give up a level.</summary>
    public virtual string LeaveText => "The butterflies fly away, and a life is lost.";

    /// <summary>Whether the dialog for giving up a level also shows the player's photo.</summary>
    public virtual bool ShowsPlayerPhoto => false;

    /// <summary>The price of three more moves, in coins. Players who still have the old prices pay the price in the gardens' configuration.</summary>
    public virtual int ExtraMovesPrice => Data.BusinessData.IsHasHintDoubleKey ? Data.ButterflyData.MoveCoin : Data.BusinessData.EconomicButterflyMoveCoin;

    public virtual MovesReportNames MovesReportNames { get; } = new("coinRebirth", Const.Rebirth, StoreDialog.OpenSource.ButtterflyFail);

    /// <summary>Whether the first levels explain the butterflies to the player.</summary>
    public virtual bool GivesButterflyTutorials => true;

    /// <summary>Whether the player can leave the level without being asked for confirmation.</summary>
    protected virtual bool CanLeaveWithoutConfirmation => Level.ButterFlyLevelIndex < FirstGiveUpLevel;

    /// <summary>How the last level ended, and how many butterflies the player caught. Reset when the player returns to the map.</summary>
    public virtual (QuitType Type, int CaughtCount) QuitResult
    {
        get => (Level.butterflyModeQuitType, Level.CatchedButterflyCount);
        set => (Level.butterflyModeQuitType, Level.CatchedButterflyCount) = value;
    }

    /// <summary>Saves a win together with all its rewards.</summary>
    /// <param name="remainingPoints">The points for unused moves and for words that the player hasn't found.</param>
    public virtual ButterflyWin SaveWin(BaseGame game, int remainingPoints) => ButterflyWin.SaveWin(game, remainingPoints);

    public virtual void OnGivenUp() => Level.ButterflyLevelFailedTimes++;
    public virtual void ShowInterstitial() => Ads.ShowButterflyInterstitial();
    public void GoToMap() => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(Map!);

    // ---- choosing and starting a level ----

    /// <summary>Selects a level of a garden and loads its data. Returns false if the level can't be played.</summary>
    /// <param name="index">The level's index in the garden.</param>
    public static bool TrySelectLevel(int garden, int index)
    {
        var words = Data.WordData;
        if (words.GameButterflySubWorld?.GardenIndex != garden) words.GameButterflySubWorld = Chapter.Load(garden);
        Level.ButterflyCurrentSubworld = garden;
        Level.ButterflyCurrentLevel = index;
        Level.ButterFlySubworldLevel = index;
        Level.ButterFlyLevelIndex = GetFirstLevelIndex(garden) + index;
        return Level.gameLevelData.LoadButterFlyGameLevel(garden, index);
    }

    /// <summary>Returns whether a level has this name. For example, "b2-4" is the fourth level of the second garden.</summary>
    public override bool HasLevel(string level) => ParseLevelName(level) is not null;

    public override void OpenLevel(string level)
    {
        var (garden, index) = ParseLevelName(level)!.Value;
        TrySelectLevel(garden, index);
        Play();
    }

    /// <summary>Starts the selected level. This costs a life, which the player gets back by winning.</summary>
    public virtual void Play()
    {
        Lives.UseLife();
        ScheduleReminder();
        Level.Mode = this;
        QuitResult = default;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(Scene);
    }

    /// <summary>Schedules the reminder about lives. It is due 90 minutes after the last start of a level, even if the player has won since.</summary>
    protected virtual void ScheduleReminder() => AppFacade.Instance.GetLocalNotificationManager.SendButterflyNotify();

    public override bool LoadLevel(GameLevelData level) => level.LoadButterFlyGameLevel(Level.ButterflyCurrentSubworld, Level.ButterFlySubworldLevel);

    /// <summary>Returns the index of a garden's first level. The levels of all gardens are counted together.</summary>
    private static int GetFirstLevelIndex(int garden) => Data.ButterflyData.Gardens.Take(garden).Sum(static subworld => subworld.levelCount);

    /// <summary>Converts a level's name, such as "b2-4", to the indices of the garden and the level. Returns null if there is no such level.</summary>
    private static (int Garden, int Level)? ParseLevelName(string name) => LevelName.Parse(name, 'b', GardenCount, MaxLevelsPerGarden);

    // ---- the level scene ----

    public override bool EnablesInputWithWheel => false;
    public override bool HasButterflies => true;
    public override Node CreateWinDialog() => new("NoWinDialog") { Active = false };
    public override void ShowLandscape(BackgroundChanger changer) => changer.Show(LandscapeName);

    public override BaseGame CreateBoard(BoardParts parts)
    {
        var cover = new Button { Name = "FailCover", Anchor = Anchor.Fill, Active = false };
        var game = new ButterFlyGame { Parts = parts, Counter = new(), FailCover = cover };
        cover.Click = game.OfferMoreMoves;
        return game;
    }

    /// <summary>Adds a panel above the board that shows the moves and butterflies, and a cover that locks the board when no moves are left.</summary>
    public override void ExtendScene(Node scene, BaseGame game)
    {
        var board = game.Node;
        var butterflyGame = (ButterFlyGame)game;
        board.Size -= (0, CounterHeight);
        board.Y -= CounterHeight / 2;
        var frame = board.Parent!.Parent!;
        butterflyGame.Counter.SetParent(frame, keepWorldPosition: false, board.Parent.Index + 1);
        butterflyGame.Counter.Anchor = Anchor.Top;
        butterflyGame.Counter.Y = CounterY;
        // This cover must receive clicks, so it is placed in front of the cover that locks the board.
        butterflyGame.FailCover.SetParent(frame, keepWorldPosition: false, game.forbidenCtrlCover.Index + 1);
    }

    /// <summary>Creates no states for a win, because <see cref="ButterFlyGame"/> animates the win and opens its own dialog.</summary>
    public override void CreateStates(StateManager states)
    {
        states.initGame = new();
        states.restartGame = new();
        states.gamePlayState = new();
        states.winDisapper = new();
    }

    public override void Leave(LevelMaster master)
    {
        var game = (ButterFlyGame)master.gamePtr;
        if (!game.IsWon) game.SaveQuitResult(QuitType.GiveUp);
        if (game.IsWon || CanLeaveWithoutConfirmation)
        {
            GoToMap();
            return;
        }
        master.PauseForDialog(null);
        DialogController.Instance?.Open(new ButterflyGiveUpDialog(game));
        if (IsNewestLevel) ReportDataManager.ButterflyGiveupPopup(Level.ButterFlyLevelIndex, 0);
    }

    // ---- ads ----

    public override bool IsBannerAvailable => Level.UserFinishedButterflyGuide && Ads.IsButterflyBannerAvailable();
    public override bool IsVideoAvailable => Ads.ButterFlyGameVideoIsAvailable();
    public override bool OffersVideoAfterMistakes => false;
    public override string VideoPlaceName => AdManager.REWARD_BUTTERFLY_GAME;
    public override void ShowVideo() => Ads.ShowButterFlyGameRewardVideo();

    // ---- tutorials ----

    public override bool ShowsHintsAfterTutorial => true;
    public override GuideType GetWordTutorial(BaseGame game) => game.CanInitFirstWord("default") ? ButterFlyGame.WordTutorial : GuideType.None;

    public override bool CanTeach(GuideType tutorial, GuideType previousTutorial, BaseGame game) => tutorial switch
    {
        GuideType.FirstWord or GuideType.CatchButterfly2 => game.CanInitFirstWord("default"),
        GuideType.SecondWord => previousTutorial is GuideType.SecondWord or GuideType.CatchButterfly or GuideType.ButterflyLevelTarget,
        _ => base.CanTeach(tutorial, previousTutorial, game),
    };
}
