using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>Few moves, and butterflies to catch with them.</summary>
public class ButterflyMode : PlayMode
{
    private const string Landscape = "butterfly_1_1";
    private const int FirstGiveUpLevel = 5;

    public override LevelData.GameMode gameMode => LevelData.GameMode.ButterFly;
    public override GameType gameType => GameType.Butterfly;
    public override string Scene => SceneNames.Butterfly;
    public override string? Map => SceneNames.ButterflyMap;
    public override string ReportName => "butterfly_common";
    public override string MapReportName => "butterfly_map";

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

    public override bool CountsRows => true;

    public override bool BeginsWithWheel => false;
    public override bool HidesButterflies => true;
    public override float HintDelay => 0.5f;

    public override bool BannerIsAvailable => Ads.IsButterflyBannerAvailable();
    public override bool VideoIsAvailable => Ads.ButterFlyGameVideoIsAvailable();
    public override bool HelpsAfterMistakes => false;
    public override bool ShowsHintsAfterLesson => true;

    public override bool LoadLevel(GameLevelData level) => level.LoadButterFlyGameLevel(Level.ButterflyCurrentSubworld, Level.ButterFlySubworldLevel);
    public override BaseGame Board(BoardParts parts) => new ButterFlyGame { Parts = parts };
    public override void ShowLandscape(BackgroundChanger changer) => changer.OnBackgroundChanged(Landscape);
    public override void ShowVideo() => Ads.ShowButterFlyGameRewardVideo();

    public override void Leave(LevelMaster master)
    {
        Level.butterflyModeQuitType = LevelData.ButterflyModeQuitType.GiveUp;
        if (Level.ButterFlyLevelIndex < FirstGiveUpLevel)
        {
            AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.ButterflyMap);
            return;
        }
        master.Ask(master.butterflyGiveUpGameDialog);
        if (IsNewestLevel) ReportDataManager.ButterflyGiveupPopup(Level.ButterFlyLevelIndex, 0);
    }

    public override GuideType WordLesson(BaseGame game) => game.CanInitFirstWord("default") ? GuideType.FirstWord : GuideType.None;

    public override bool CanTeach(GuideType lesson, GuideType last, BaseGame game) => lesson switch
    {
        GuideType.FirstWord => game.CanInitFirstWord("default"),
        GuideType.SecondWord => last is GuideType.SecondWord or GuideType.CatchButterfly or GuideType.ButterflyLevelTarget,
        _ => base.CanTeach(lesson, last, game),
    };
}
