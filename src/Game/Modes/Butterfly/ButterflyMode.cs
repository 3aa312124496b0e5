using System.Globalization;
using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>Few moves, and butterflies to catch with them.</summary>
public class ButterflyMode : PlayMode
{
    private const string Landscape = "butterfly_1_1";
    private const int FirstGiveUpLevel = 5, Gardens = 30;
    private const float CounterRoom = 104, CounterPlace = -168;

    public override LevelData.GameMode gameMode => LevelData.GameMode.ButterFly;
    public override GameType gameType => GameType.Butterfly;
    public override string Scene => SceneNames.Butterfly;
    public override string? Map => SceneNames.ButterflyMap;
    public override Func<Node>? MapFactory => ButterflyMapScene.Build;
    public override string ReportName => "butterfly_common";
    public override string MapReportName => "butterfly_map";
    public override string LevelKind => "butterfly";
    public override string GardenLevelName => $"{Level.ButterflyCurrentSubworld + 1}-{Level.GetCurrentUnlockLevel() + 1}";
    public override string? VideoReportName => "butterfly";
    public override string? MapVideoReportName => "butterfly_map_video";
    public override string PrefKeySuffix => "ButterFly";

    public override int LevelNumber => Level.ButterFlyLevelIndex + 1;
    public override bool IsNewestLevel => Level.IsLastButterflyLevel();

    /// <summary>An older level earns none, but can be cleared.</summary>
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

    public override bool EnablesInputWithWheel => false;
    public override bool HasButterflies => true;

    public override bool IsBannerAvailable => Level.UserFinishedButterflyGuide && Ads.IsButterflyBannerAvailable();
    public override bool IsVideoAvailable => Ads.ButterFlyGameVideoIsAvailable();
    public override bool OffersVideoAfterMistakes => false;
    public override bool ShowsHintsAfterLesson => true;

    /// <summary>The one that is played, or was played last; else the gardens.</summary>
    public static ButterflyMode CurrentOrDefault => PlayMode.Current as ButterflyMode ?? All.OfType<ButterflyMode>().First();

    // ---- what a game with butterflies may say otherwise ----

    public virtual Lives Lives { get; } = new GardenLives();

    /// <summary>"Level 2-4", wherever it is named.</summary>
    public virtual string LevelTitle => $"{LanguageManager.Get("Common_Text_Level")} {Level.ButterflyCurrentSubworld + 1}-{Level.ButterflyCurrentLevel + 1}";
    public virtual string LeaveText => "The butterflies fly away, and a life is lost.";
    /// <summary>Whether that question comes with the player's own face.</summary>
    public virtual bool ShowsPlayerPhoto => false;

    /// <summary>What three more moves cost. Players who keep the prices of old pay what the garden asks.</summary>
    public virtual int MovePrice => Data.BusinessData.IsHasHintDoubleKey ? Data.ButterflyData.MoveCoin : Data.BusinessData.EconomicButterflyMoveCoin;
    public virtual StoreDialog.OpenSource MovesShopSource => StoreDialog.OpenSource.ButtterflyFail;
    public virtual string MovesReportSource => "coinRebirth";

    /// <summary>Whether its first levels explain butterflies.</summary>
    public virtual bool GivesButterflyLessons => true;
    /// <summary>Whether leaving a level needs no question.</summary>
    protected virtual bool LeavesWithoutConfirmation => Level.ButterFlyLevelIndex < FirstGiveUpLevel;

    /// <summary>How the level was left, and how many were caught: the map will say something to it.</summary>
    public virtual (LevelData.ButterflyModeQuitType How, int Caught) QuitResult
    {
        get => (Level.butterflyModeQuitType, Level.CatchedButterflyCount);
        set => (Level.butterflyModeQuitType, Level.CatchedButterflyCount) = value;
    }

    /// <summary>Writes down all that a win brings, in one frame.</summary>
    public virtual ButterflyWin SaveWin(BaseGame game, int balance) => ButterflyWin.SaveWin(game, balance);
    public virtual void OnGivenUp() => Level.ButterflyLevelFailedTimes++;
    public virtual void ShowInterstitial() => Ads.ShowButterflyInterstitial();
    public void GoToMap() => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(Map!);

    // ---- the gardens ----

    /// <summary>Readies a level. Answers false when there is none.</summary>
    /// <param name="index">Its place in the garden.</param>
    public static bool TrySelectLevel(int garden, int index)
    {
        var words = Data.WordData;
        if (words.GameButterflySubWorld?.index != garden) words.GameButterflySubWorld = Chapter.Load(garden);
        (Level.ButterflyCurrentSubworld, Level.ButterflyCurrentLevel, Level.ButterFlySubworldLevel) = (garden, index, index);
        Level.ButterFlyLevelIndex = GetFirstLevelIndex(garden) + index;
        return Level.gameLevelData.LoadButterFlyGameLevel(garden, index);
    }

    /// <summary>"b2-4" is the fourth level of the second garden.</summary>
    public override bool HasLevel(string level) => Find(level) is not null;

    public override void OpenLevel(string level)
    {
        var (garden, index) = Find(level)!.Value;
        TrySelectLevel(garden, index);
        Play();
    }

    /// <summary>Among the levels of all gardens.</summary>
    public static int GetFirstLevelIndex(int garden) => Data.ButterflyData.Subworlds.Take(garden).Sum(static one => one.levelCount);

    /// <summary>Goes to the level that was chosen. It costs a life, which comes back with a win.</summary>
    public virtual void Play()
    {
        Lives.UseLife();
        ScheduleReminder();
        Level.Mode = this;
        QuitResult = default;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(Scene);
    }

    /// <summary>When all lives are back.</summary>
    protected virtual void ScheduleReminder() => AppFacade.Instance.GetLocalNotificationManager.SendButterflyNotify();

    public override bool LoadLevel(GameLevelData level) => level.LoadButterFlyGameLevel(Level.ButterflyCurrentSubworld, Level.ButterFlySubworldLevel);
    public override Node CreateWinDialog() => new("NoWinDialog") { Active = false };

    public override BaseGame CreateBoard(BoardParts parts)
    {
        var cover = new Button { Name = "FailCover", Anchor = Anchor.Fill, Active = false };
        var game = new ButterFlyGame { Parts = parts, Counter = new(), FailCover = cover };
        cover.Click = game.OfferMoreMoves;
        return game;
    }

    /// <summary>The counters stand between the title and the board, which makes room for them.</summary>
    public override void ExtendScene(Node scene, BaseGame game)
    {
        var (board, butterflies) = (game.Node, (ButterFlyGame)game);
        (board.Size, board.Y) = (board.Size - (0, CounterRoom), board.Y - CounterRoom / 2);
        var frame = board.Parent!.Parent!;
        butterflies.Counter.SetParent(frame, keepPlace: false, board.Parent.Index + 1);
        (butterflies.Counter.Anchor, butterflies.Counter.Y) = (Anchor.Top, CounterPlace);
        // Over what else keeps the pointer from the board.
        butterflies.FailCover.SetParent(frame, keepPlace: false, game.forbidenCtrlCover.Index + 1);
    }

    /// <summary>A level ends with a dialog of its own, and each has its scene to itself.</summary>
    public override void CreateStates(StateManager states) =>
        (states.initGame, states.restartGame, states.gamePlayState, states.winDisapper) = (new(), new(), new(), new());

    public override void ShowLandscape(BackgroundChanger changer) => changer.OnBackgroundChanged(Landscape);
    public override string VideoPlaceName => AdManager.REWARD_BUTTERFLY_GAME;
    public override void ShowVideo() => Ads.ShowButterFlyGameRewardVideo();

    public override void Leave(LevelMaster master)
    {
        var game = (ButterFlyGame)master.gamePtr;
        if (!game.IsWon) game.SaveQuitResult(LevelData.ButterflyModeQuitType.GiveUp);
        if (game.IsWon || LeavesWithoutConfirmation)
        {
            GoToMap();
            return;
        }
        master.PauseForDialog(null);
        DialogController.instance?.Open(new ButterflyGiveUpDialog(game));
        if (IsNewestLevel) ReportDataManager.ButterflyGiveupPopup(Level.ButterFlyLevelIndex, 0);
    }

    public override GuideType GetWordLesson(BaseGame game) => game.CanInitFirstWord("default") ? ButterFlyGame.WordLesson : GuideType.None;

    public override bool CanTeach(GuideType lesson, GuideType last, BaseGame game) => lesson switch
    {
        GuideType.FirstWord or GuideType.CatchButterfly2 => game.CanInitFirstWord("default"),
        GuideType.SecondWord => last is GuideType.SecondWord or GuideType.CatchButterfly or GuideType.ButterflyLevelTarget,
        _ => base.CanTeach(lesson, last, game),
    };

    private static (int Garden, int Index)? Find(string level) =>
        level.Split('-') is [['b', .. var garden], [>= '1' and <= '9' and var number]]
            && int.TryParse(garden, NumberStyles.None, CultureInfo.InvariantCulture, out var count) && count is > 0 and <= Gardens
            ? (count - 1, number - '1') : null;
}
