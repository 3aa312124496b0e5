/*
 * Runs the Halloween levels on top of the butterfly mode, with progress, points and the last
 * result kept in the activity data rather than in the mode object. The map calls
 * TrySelectNextLevel, which reads the next level from the library, and Play then marks the level
 * as lost in advance. SaveWin records the win and takes that mark away again. When the map starts,
 * it reads QuitResult and the mark to decide whether the light moves forward or the turn starts
 * again.
 */
using System.Globalization;
using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>Butterflies at night: five levels lead to the witch's house, and one loss leads back to the first. It has lives of its own.</summary>
public sealed class HolidayMode : ButterflyMode
{
    /// <summary>For which there are levels, in all nights together.</summary>
    public const int TurnCount = 22;
    /// <summary>
    /// Serves as both the file name in the butterfly level folder and the name of the asset.
    /// </summary>
    private const string Library = "Halloween";

    public override Lives Lives { get; } = new HolidayLives();

    public override string Scene => SceneNames.Holiday;
    public override string? Map => SceneNames.HolidayMap;
    public override string ReportName => "Halloween";
    public override string LevelKind => "holidays";
    public override Func<Node>? MapFactory => HalloweenMapScene.Build;
    public override string MapReportName => "Halloween_map";
    public override string GardenLevelName => "-1";
    public override string? VideoReportName => "halloween";
    public override string? MapVideoReportName => "halloween_map_video";
    /// <summary>
    /// Stored values carry this text in their keys, so changing it would cut players off from what
    /// they have saved.
    /// </summary>
    public override string PrefKeySuffix => "Halloween";

    /// <summary>"h12-4" is the fourth level of the twelfth turn, counted through all nights.</summary>
    public override bool HasLevel(string level) => Find(level) is not null;

    /// <summary>It is played as the turn's next one, whatever day it is.</summary>
    public override void OpenLevel(string level)
    {
        // "h12-4" becomes (12 - 1) * 5 + 3 = 58, counted from 0. While this is set,
        // GetCurrentLevelIndex returns it instead of the day's level; the map clears it when it
        // starts. A name that Find rejects gives null, and the day's own level is read.
        Activity.ForcedLevel = Find(level);
        Play();
    }

    public override Music.Type? Music => Game.Music.Type.Holiday;

    /// <summary>
    /// On 31 October, the third level of the first turn gives 10310103.
    /// </summary>
    public override int LevelNumber => Progress.GetCurrentBQLevelNum();
    public override bool IsNewestLevel => true;
    public override int Points { get => Activity.Points; set => Activity.Points = value; }

    /// <summary>
    /// Turn and level are stored from 0 and shown from 1. The title moves on as soon as the level
    /// is counted as won.
    /// </summary>
    public override string LevelTitle => $"Halloween {Progress.turn + 1}-{Progress.playedLevel + 1}";
    /// <summary>
    /// The level in play is included in the count: with two levels won, three remain.
    /// </summary>
    public override string LeaveText =>
        "A life is lost, and the round starts again at its first level.\n"
            + string.Format(LanguageManager.Get("Halloween_GiftBox_Des"), LocalHalloweenData.LevelsPerTurn - Progress.playedLevel);
    public override bool ShowsPlayerPhoto => DataSyncManager.IsFbLoggedIn();
    public override int MovePrice => Data.BusinessData.EconomicHalloweenMoveCoin;
    public override StoreDialog.OpenSource MovesShopSource => StoreDialog.OpenSource.HalloweenFail;
    public override string MovesReportSource => "holiday_coinRebirth";
    public override string BuyLifeReportName => Const.Holiday_BuyLife;
    public override string BuyMovesReportName => Const.Holiday_Rebirth;
    public override bool GivesButterflyLessons => false;
    public override bool PaysBonusWords => false;
    protected override bool LeavesWithoutConfirmation => false;

    public override (LevelData.ButterflyModeQuitType How, int Caught) QuitResult
    {
        // Kept in the activity data, so the map can read it after the scene has changed. The map
        // then resets it, so one result isn't shown twice.
        get => (Activity.halloweenType, Activity.CatchedButterflyCount);
        set => (Activity.halloweenType, Activity.CatchedButterflyCount) = value;
    }

    public override bool IsBannerAvailable => Ads.IsHalloweenBannerAvailable();
    public override bool IsVideoAvailable => Ads.HalloweenGameVideoIsAvailable();
    public override string VideoPlaceName => AdManager.REWARD_HalloweenGame;
    public override void ShowVideo() => Ads.ShowHalloweenGameRewardVideo();
    public override void ShowInterstitial() => Ads.ShowHalloweenInterstitial();

    private static BigActivitysData Activity => Data.BigActivitysdata;
    private static LocalHalloweenData Progress => Activity.localHalloweenData;

    /// <summary>Readies the level that comes next. Answers false when today has none.</summary>
    public static bool TrySelectNextLevel() => Progress.isCanPlayHalloween() && Read(Level.gameLevelData);

    /// <summary>Until it is won, whoever leaves the game has lost it.</summary>
    public override void Play()
    {
        // Set before the level starts, so that leaving in any way but a win makes the map set the
        // turn back to its first level.
        Activity.HolidaysResetLevel = true;
        base.Play();
    }

    /// <summary>The gardens' one would speak of other butterflies.</summary>
    protected override void ScheduleReminder() { }

    public override bool LoadLevel(GameLevelData level) => Read(level);

    public override ButterflyWin SaveWin(BaseGame game, int balance)
    {
        // The title must be read before CompleteLevel raises playedLevel, or it would name the
        // following level.
        var (title, score) = (LevelTitle, Data.ScoreData);
        var before = score.All_PlayerScore;
        // With a total of 1000, 50 points from the level and a balance of 10, the new total is
        // 1060.
        score.All_PlayerScore = before + score.PlayerScore + balance;
        score.PlayerScore = 0;
        // Must come before the coin flight, because this call fills OpenedBoxPrizes when a box is
        // reached. It also gives the prizes.
        Progress.CompleteLevel();
        // The box opens on the map, and its coins fly there.
        game.Node.AddComponent(CoinFlight.For(Activity.OpenedBoxPrizes));
        // If this stayed true, the map would take the win for a loss and reset the turn.
        Activity.HolidaysResetLevel = false;
        Lives.Count++;
        // For a win the map first shows one level fewer, then moves the light on.
        QuitResult = (LevelData.ButterflyModeQuitType.Win, 0);
        Data.PlayerData.CompleteLevelPerDay++;
        Data.RankData.Previouslevel++;
        return new(true, title, (before, score.All_PlayerScore), 0);
    }

    public override void OnGivenUp() => Activity.ButterflyLevelFailedTimes++;

    public override void ShowLandscape(BackgroundChanger changer) => changer.ShowMapPicture("halloween/land");
    /// <summary>
    /// Any sum above 0 makes the boxes choose the second prize text, where there is one.
    /// </summary>
    public override void OnCoinsSpent(int price) => Progress.spengCoin += price;

    public override GuideType GetWordLesson(BaseGame game) => GuideType.None;
    public override bool CanTeach(GuideType lesson, GuideType last, BaseGame game) => false;

    /// <summary>Its place in the library of the nights.</summary>
    private static int? Find(string level) =>
        level.Split('-') is [['h', .. var turn], [>= '1' and <= '5' and var number]]
            && int.TryParse(turn, NumberStyles.None, CultureInfo.InvariantCulture, out var count) && count is > 0 and <= TurnCount
            ? (count - 1) * LocalHalloweenData.LevelsPerTurn + number - '1' : null;

    private static bool Read(GameLevelData level)
    {
        var words = Data.WordData;
        // The library is loaded once and then kept. A failed load leaves null, so the next call
        // tries again.
        words.HalloweenWordLib ??=
            AppFacade.Instance.GetResourceManager.LoadLocalAsset<ButterflySubWordLayout>($"{Const.ButterflyLevelFolder}/{Library}", Library) is { } layout
                ? new() { gamelevellist = new Chapter(layout).gamelevellist }
                : null;
        if (words.HalloweenWordLib is null) ReportDataManager.HolidyaLogicCheck("pos5");
        // An index beyond the library gives null and so false, like a missing library.
        return words.HalloweenWordLib?.gamelevellist.ElementAtOrDefault(Progress.GetCurrentLevelIndex()) is { } next
            && level.LoadButterFlyGameData(next, atNight: true);
    }
}

/// <summary>The lives of the nights.</summary>
public sealed class HolidayLives : Lives
{
    private static PlayerData Player => Data.PlayerData;
    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    /// <summary>
    /// The count lives in the player data, so this object holds no state of its own.
    /// </summary>
    public override int Count { get => Player.HalloweenLifeCount; set => Player.HalloweenLifeCount = value; }
    public override DateTime RecoveryStartTime { get => Player.RecoveryHalloweenLifeStartTime; set => Player.RecoveryHalloweenLifeStartTime = value; }
    public override void ReduceRecoveryTime(int minutes) => Player.ReduceRecoveryHalloweenLifeTime(minutes);

    public override int Price => Data.BigActivitysdata.Config.halloweenlife;
    public override StoreDialog.OpenSource ShopSource => StoreDialog.OpenSource.HalloweenBuyLife;
    public override DialogType BuyDialog => DialogType.HalloweenBuyLifeDialog;

    public override bool IsVideoAvailable => Ads.HalloweenLifeVideoIsAvailable();
    public override void ShowVideo() => Ads.ShowHalloweenLifeRewardVideo();
    public override int WatchedVideoCount { get => Player.HalloweenLifeVideoShowTimes; set => Player.HalloweenLifeVideoShowTimes = value; }
    protected override int GetVideoMinutes(int index) => AdManager.GetHalloweenRewardTime(index);

    public override void ReportOffer(bool withVideo) => ReportDataManager.holidayslife_popup(withVideo);
    public override void ReportClose() => ReportDataManager.ad_holidays_close();

    public override (string Natural, string Bought, string Video) ReportSources => ("holiday_natureRecovery", "holiday_coinRecovery", "halloween_buylife_ad");
}
