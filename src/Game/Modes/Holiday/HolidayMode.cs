using System.Globalization;
using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>Butterflies at night: five levels lead to the witch's house, and one loss leads back to the first. It has lives of its own.</summary>
public sealed class HolidayMode : ButterflyMode
{
    /// <summary>For which there are levels, in all nights together.</summary>
    public const int Turns = 22;
    private const string Library = "Halloween";

    public override Lives Lives { get; } = new HolidayLives();

    public override string Scene => SceneNames.Holiday;
    public override string? Map => SceneNames.HolidayMap;
    public override string ReportName => "Halloween";
    public override string LevelKind => "holidays";
    public override Func<Node>? MakeMap => HalloweenMapScene.Build;
    public override string MapReportName => "Halloween_map";
    public override string GardenPlace => "-1";
    public override string? VideoName => "halloween";
    public override string? MapVideoName => "halloween_map_video";
    public override string StoreName => "Halloween";

    /// <summary>"h12-4" is the fourth level of the twelfth turn, counted through all nights.</summary>
    public override bool Knows(string level) => Find(level) is not null;

    /// <summary>It is played as the turn's next one, whatever day it is.</summary>
    public override void Open(string level)
    {
        Activity.AskedLevel = Find(level);
        Play();
    }

    public override Music.Type? Music => Game.Music.Type.Holiday;

    public override int LevelNumber => Progress.GetCurrentBQLevelNum();
    public override bool IsNewestLevel => true;
    public override int Points { get => Activity.Points; set => Activity.Points = value; }

    public override string LevelTitle => $"Halloween {Progress.turn + 1}-{Progress.playedLevel + 1}";
    public override string LeaveText =>
        "A life is lost, and the round starts again at its first level.\n"
            + string.Format(LanguageManager.Get("Halloween_GiftBox_Des"), LocalHalloweenData.TurnLevels - Progress.playedLevel);
    public override bool ShowsPlayer => DataSyncManager.IsFbLoggedIn();
    public override int MovePrice => Data.BusinessData.EconomicHalloweenMoveCoin;
    public override StoreDialog.OpenSource MoveShop => StoreDialog.OpenSource.HalloweenFail;
    public override string MoveSource => "holiday_coinRebirth";
    public override string LifeSpending => Const.Holiday_BuyLife;
    public override string MoveSpending => Const.Holiday_Rebirth;
    public override bool Teaches => false;
    public override bool PaysBonusWords => false;
    protected override bool LeavesFreely => false;

    public override (LevelData.ButterflyModeQuitType How, int Caught) Quit
    {
        get => (Activity.halloweenType, Activity.CatchedButterflyCount);
        set => (Activity.halloweenType, Activity.CatchedButterflyCount) = value;
    }

    public override bool BannerIsAvailable => Ads.IsHalloweenBannerAvailable();
    public override bool VideoIsAvailable => Ads.HalloweenGameVideoIsAvailable();
    public override string VideoPlaceName => AdManager.REWARD_HalloweenGame;
    public override void ShowVideo() => Ads.ShowHalloweenGameRewardVideo();
    public override void ShowInterstitial() => Ads.ShowHalloweenInterstitial();

    private static BigActivitysData Activity => Data.BigActivitysdata;
    private static LocalHalloweenData Progress => Activity.localHalloweenData;

    /// <summary>Readies the level that comes next. Answers false when today has none.</summary>
    public static bool Choose() => Progress.isCanPlayHalloween() && Read(Level.gameLevelData);

    /// <summary>Until it is won, whoever leaves the game has lost it.</summary>
    public override void Play()
    {
        Activity.HolidaysResetLevel = true;
        base.Play();
    }

    /// <summary>The gardens' one would speak of other butterflies.</summary>
    protected override void PlanReminder() { }

    public override bool LoadLevel(GameLevelData level) => Read(level);

    public override ButterflyWin Win(BaseGame game, int balance)
    {
        var (title, score) = (LevelTitle, Data.ScoreData);
        var before = score.All_PlayerScore;
        score.All_PlayerScore = before + score.PlayerScore + balance;
        score.PlayerScore = 0;
        Progress.Win();
        // The box opens on the map, and its coins fly there.
        game.Node.AddComponent(CoinFlight.Hold(Activity.Opened));
        Activity.HolidaysResetLevel = false;
        Lives.Count++;
        Quit = (LevelData.ButterflyModeQuitType.Win, 0);
        Data.PlayerData.CompleteLevelPerDay++;
        Data.RankData.Previouslevel++;
        return new(true, title, (before, score.All_PlayerScore), 0);
    }

    public override void OnGivenUp() => Activity.ButterflyLevelFailedTimes++;

    public override void ShowLandscape(BackgroundChanger changer) => changer.ShowMapPicture("halloween/land");
    public override void OnHintBought(int price) => Progress.spengCoin += price;

    public override GuideType WordLesson(BaseGame game) => GuideType.None;
    public override bool CanTeach(GuideType lesson, GuideType last, BaseGame game) => false;

    /// <summary>Its place in the library of the nights.</summary>
    private static int? Find(string level) =>
        level.Split('-') is [['h', .. var turn], [>= '1' and <= '5' and var number]]
            && int.TryParse(turn, NumberStyles.None, CultureInfo.InvariantCulture, out var count) && count is > 0 and <= Turns
            ? (count - 1) * LocalHalloweenData.TurnLevels + number - '1' : null;

    private static bool Read(GameLevelData level)
    {
        var words = Data.WordData;
        words.HalloweenWordLib ??=
            AppFacade.Instance.GetResourceManager.LoadLocalAsset<ButterflySubWordLayout>($"{Const.ButterflyLevelFolder}/{Library}", Library) is { } layout
                ? new() { gamelevellist = new Chapter(layout).gamelevellist }
                : null;
        if (words.HalloweenWordLib is null) ReportDataManager.HolidyaLogicCheck("pos5");
        return words.HalloweenWordLib?.gamelevellist.ElementAtOrDefault(Progress.GetCurrentLevelIndex()) is { } next
            && level.LoadButterFlyGameData(next, atNight: true);
    }
}

/// <summary>The lives of the nights.</summary>
public sealed class HolidayLives : Lives
{
    private static PlayerData Player => Data.PlayerData;
    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    public override int Count { get => Player.HalloweenLifeCount; set => Player.HalloweenLifeCount = value; }
    public override DateTime Since { get => Player.RecoveryHalloweenLifeStartTime; set => Player.RecoveryHalloweenLifeStartTime = value; }
    public override void Reduce(int minutes) => Player.ReduceRecoveryHalloweenLifeTime(minutes);

    public override int Price => Data.BigActivitysdata.Config.halloweenlife;
    public override StoreDialog.OpenSource ShopSource => StoreDialog.OpenSource.HalloweenBuyLife;
    public override DialogType BuyDialog => DialogType.HalloweenBuyLifeDialog;

    public override bool VideoIsAvailable => Ads.HalloweenLifeVideoIsAvailable();
    public override void ShowVideo() => Ads.ShowHalloweenLifeRewardVideo();
    public override int VideoTimes { get => Player.HalloweenLifeVideoShowTimes; set => Player.HalloweenLifeVideoShowTimes = value; }
    protected override int VideoMinutes(int index) => AdManager.GetHalloweenRewardTime(index);

    public override void ReportOffer(bool withVideo) => ReportDataManager.holidayslife_popup(withVideo);
    public override void ReportClose() => ReportDataManager.ad_holidays_close();

    public override (string Natural, string Bought, string Video) Sources => ("holiday_natureRecovery", "holiday_coinRecovery", "halloween_buylife_ad");
}
