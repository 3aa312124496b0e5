using GuideType = Quillet.Game.UserGuid.GuideType;
using QuitType = Quillet.Game.LevelData.ButterflyModeQuitType;

namespace Quillet.Game;

/// <summary>The mode of the Halloween event, with butterflies and its own lives. After a loss, the player returns to the first of five levels.</summary>
public sealed class HalloweenMode : ButterflyMode
{
    private static BigActivitysData Activity => Data.BigActivitysdata;
    private static LocalHalloweenData Progress => Activity.localHalloweenData;

    // ---- the scenes ----

    public override string Scene => SceneNames.Holiday;
    public override string? Map => SceneNames.HolidayMap;
    public override Func<Node>? MapFactory => HalloweenMapScene.Build;
    public override Music.Type? Music => Game.Music.Type.Holiday;

    // ---- names in reports and stored data ----

    public override string ReportName => "Halloween";
    public override string LevelKind => "holidays";
    public override string MapReportName => "Halloween_map";
    public override string GardenLevelName => "-1";
    public override string? VideoReportName => "halloween";
    public override string? MapVideoReportName => "halloween_map_video";
    public override string PrefKeySuffix => "Halloween";

    public override MovesReportNames MovesReportNames { get; } =
        new("holiday_coinRebirth", Const.Holiday_Rebirth, StoreDialog.OpenSource.HalloweenFail);

    // ---- the current level ----

    public override int LevelNumber => Progress.GetCurrentBQLevelNum();
    public override bool IsNewestLevel => true;
    public override int Points { get => Activity.Points; set => Activity.Points = value; }

    public override string LevelTitle => $"Halloween {Progress.Round + 1}-{Progress.playedLevel + 1}";
    public override string LeaveText =>
        "A life is lost, and the round starts again at its first level.\n"
        + string.Format(LanguageManager.Get("Halloween_GiftBox_Des"), LocalHalloweenData.LevelsPerRound - Progress.playedLevel);

    public override (QuitType Type, int CaughtCount) QuitResult
    {
        get => (Activity.halloweenType, Activity.CatchedButterflyCount);
        set
        {
            Activity.halloweenType = value.Type;
            Activity.CatchedButterflyCount = value.CaughtCount;
        }
    }

    // ---- the rules ----

    public override Lives Lives { get; } = new HalloweenLives();
    public override int ExtraMovesPrice => Data.BusinessData.EconomicHalloweenMoveCoin;
    public override bool GivesButterflyTutorials => false;
    public override bool PaysBonusWords => false;
    public override bool ShowsPlayerPhoto => DataSyncManager.IsFbLoggedIn();
    protected override bool CanLeaveWithoutConfirmation => false;

    // ---- ads ----

    public override bool IsBannerAvailable => Ads.IsHalloweenBannerAvailable();
    public override bool IsVideoAvailable => Ads.HalloweenGameVideoIsAvailable();
    public override string VideoPlaceName => AdManager.REWARD_HalloweenGame;
    public override void ShowVideo() => Ads.ShowHalloweenGameRewardVideo();
    public override void ShowInterstitial() => Ads.ShowHalloweenInterstitial();

    // ---- playing ----

    /// <summary>
    /// Returns whether a level has this name. For example, "h12-4" is the fourth level of the twelfth round. Rounds are counted through all nights of
    /// the event.
    /// </summary>
    public override bool HasLevel(string level) => HalloweenLevels.FindIndex(level) is not null;

    /// <summary>Starts the level with this name, instead of the player's next level. This also works when the Halloween event is closed.</summary>
    public override void OpenLevel(string level)
    {
        Activity.ForcedLevel = HalloweenLevels.FindIndex(level);
        Play();
    }

    /// <summary>Loads the player's next level. Returns false if all of the current night's levels are won, or if the level can't be loaded.</summary>
    public static bool TrySelectNextLevel() => Progress.isCanPlayHalloween() && HalloweenLevels.TryLoadNext(Level.gameLevelData);

    /// <summary>Starts the level. It counts as lost until the player wins. So closing the game doesn't prevent a loss.</summary>
    public override void Play()
    {
        Activity.HolidaysResetLevel = true;
        base.Play();
    }

    /// <summary>Schedules no reminder, because the base class's reminder is about the lives for the gardens.</summary>
    protected override void ScheduleReminder() { }

    public override bool LoadLevel(GameLevelData level) => HalloweenLevels.TryLoadNext(level);

    public override ButterflyWin SaveWin(BaseGame game, int remainingPoints)
    {
        // The title is read first, because it changes when the level is completed.
        var title = LevelTitle;
        var score = Data.ScoreData;
        var pointsBefore = score.All_PlayerScore;
        score.All_PlayerScore = pointsBefore + score.PlayerScore + remainingPoints;
        score.PlayerScore = 0;
        Progress.CompleteLevel();
        // If the player has won a gift box, its coins are already credited. The displayed balance only includes them when the box opens on the map.
        game.Node.AddComponent(CoinFlight.Create(Activity.OpenedBoxPrizes));
        Activity.HolidaysResetLevel = false;
        Lives.Count++;
        QuitResult = (QuitType.Win, 0);
        Data.PlayerData.CompleteLevelPerDay++;
        Data.RankData.Previouslevel++;
        return new(IsNew: true, title, Points: (pointsBefore, score.All_PlayerScore), Coins: 0);
    }

    public override void OnGivenUp() => Activity.ButterflyLevelFailedTimes++;

    public override void ShowLandscape(BackgroundChanger changer) => changer.ShowMapPicture("halloween/land");
    public override void OnCoinsSpent(int price) => Progress.spengCoin += price;

    public override GuideType GetWordTutorial(BaseGame game) => GuideType.None;
    public override bool CanTeach(GuideType tutorial, GuideType previousTutorial, BaseGame game) => false;
}
