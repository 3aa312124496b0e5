using RewardLocation = Quillet.Game.PropStatisticsData.RewardLocation;

namespace Quillet.Game;

/// <summary>The reward for a video ad. It depends on the place where the video was offered, such as <see cref="AdManager.REWARD_SHOP"/>.</summary>
public static class VideoReward
{
    /// <summary>The number of coins for a video, if the configuration doesn't contain the place where it is offered.</summary>
    private const int DefaultCoins = Const.VIDEO_REWARD;

    /// <summary>Credits the reward. Returns the prizes that <see cref="Show"/> should show.</summary>
    public static Prize[] Give(string location)
    {
        var place = VideoPlace.Find(location);
        var source = place?.RewardLocation ?? RewardLocation.ad_unknown;
        if (Data.ProcessData.tvWrong3Guid) source = RewardLocation.Wrong3TV;
        Data.ProcessData.tvWrong3Guid = false;
        if (IsGivenLater(location) || TryRevealLetters(location, place, source)) return [];
        if (IsTileGame(location) && TileProp.Find(CommonMethod.GetPropIdByEventName(location)) is { } prop) return [GiveTileProp(prop)];
        var prize = CreatePrize(location, place?.Config);
        Prize.Give(source, prize);
        return [prize];
    }

    /// <summary>Opens the dialog that shows the reward, if there is one.</summary>
    public static void Show(string location, Prize[] prizes)
    {
        if (IsTileGame(location)) PageManager.Instance?.OpenUI("UITileGameReward", new TileGameRewardParam(prizes));
        else if (FindDialog(location, prizes) is { } dialog)
            DialogController.Instance?.ShowDialog(dialog, DialogShow.STACK, new DialogData { Coins = prizes.Sum(static prize => prize.Count) });
    }

    private static bool IsTileGame(string location) => location.StartsWith(AdManager.REWARD_Tile);

    /// <summary>
    /// Whether the reward is given later. The dialog that shows new lives also adds them, and the callback for the coin jar shortens the wait for it.
    /// </summary>
    private static bool IsGivenLater(string location) =>
        location is AdManager.REWARD_BUTTERFLY or AdManager.REWARD_HalloweenLife or AdManager.REWARD_PiggyBank;

    /// <summary>
    /// Uses a hint on the board, if that is the reward; otherwise returns false. Also returns false if there is no board, because the computer slept
    /// during the video and the game has returned to the title screen. The player then gets the usual reward instead.
    /// </summary>
    private static bool TryRevealLetters(string location, VideoPlace? place, RewardLocation source)
    {
        if (LevelMaster.Instance is null) return false;
        if (location == AdManager.REWARD_Bee)
        {
            BeeMgr.isReward = true;
            CountUsedHint(source);
            BeeMgr.showBee?.Invoke();
            return true;
        }
        if (location != AdManager.REWARD_WrongWord || place?.Config is not { RewardHint: true }) return false;
        CountUsedHint(source);
        EventDispatcher.TriggerEvent(GlobalEvents.AutoUseRewardNormalHint, location);
        return true;
    }

    /// <summary>Counts a hint that reveals letters on the board immediately. It isn't added to the hints that the player has.</summary>
    private static void CountUsedHint(RewardLocation source) =>
        Data.PropStatisticsData.AddReward(source, normalHints: 1, specificHints: 0, multiHints: 0, coins: 0);

    private static Prize GiveTileProp(TileProp prop)
    {
        TilePropManager.Instance.AddProp(prop.Id);
        BQAnalyReport.PutTileGetReward("Tile_Level", "TileAdHint", prop.Id, rewardCount: 1, price: 0);
        var games = AppFacade.Instance.AdditionalGameManager;
        BQAnalyReport.Output(lives: 0, rebirths: 0, hint1: 0, hint2: 0, hint3: 0, coins: 0,
            source: $"Tile-{games.EventId}-{games.PlayingLevel}-Ad-{prop.Id}", item: "", money: "", payType: "Tile_ad", isInGame: 0);
        return new(prop.Kind, 1);
    }

    /// <summary>Creates the usual reward for a video: hints or coins, depending on the configuration.</summary>
    private static Prize CreatePrize(string location, BaseRewardVideoConfig? config)
    {
        if (location == AdManager.REWARD_Bee) return new(PrizeKind.NormalHints, Data.BeeData.Config?.BeforeGame_RV_BeeCount ?? 1);
        if (config is { RewardHint: true }) return new(PrizeKind.NormalHints, 1);
        return new(PrizeKind.Coins, AdManager.RewardCoins(config?.RewardCoin ?? DefaultCoins));
    }

    private static DialogType? FindDialog(string location, Prize[] prizes)
    {
        if (location == AdManager.REWARD_BUTTERFLY) return DialogType.GiftLifeDialog;
        if (location == AdManager.REWARD_HalloweenLife) return DialogType.HalloweenGiftLifeDialog;
        if (prizes.Length == 0) return null;
        if (location == AdManager.REWARD_SUBWORLD) return DialogType.WinVideoRewardDialog;
        return prizes is [var prize] && prize.Kind == PrizeKind.NormalHints ? DialogType.HintRewardDialog : DialogType.Gift;
    }
}
