using System.Globalization;
using RewardLocation = Quillet.Game.PropStatisticsData.RewardLocation;

namespace Quillet.Game;

// Video ads that the player watches for a reward. The reward is credited as soon as the video has been watched. A dialog shows it afterwards.
// `ShowAd` stores in `currentLocation` where the video was offered.
public sealed partial class AdManager
{
    /// <summary>The number of coins for a video, if the configuration doesn't contain the place where it is offered.</summary>
    private const int DefaultRewardCoins = Const.VIDEO_REWARD;

    private const int DefaultRewardMinutes = 10;

    // These methods start a video and return whether that was possible. If no video is available, the player sees a message.
    public bool ShowGameRewardVideo() => TryShow(REWARD_GAME);
    public bool ShowShopRewardVideo() => TryShow(REWARD_SHOP);
    public bool ShowBeeRewardVideo() => TryShow(REWARD_Bee);
    public bool ShowBonusWordRewardVideo() => TryShow(REWARD_BONUSWORD);
    public bool ShowSubworldRewardVideo() => TryShow(REWARD_SUBWORLD);
    public bool ShowButterFlyRewardVideo() => TryShow(REWARD_BUTTERFLY, needsConfig: true);
    public bool ShowButterFlyGameRewardVideo() => TryShow(REWARD_BUTTERFLY_GAME, needsConfig: true);
    public bool ShowHalloweenLifeRewardVideo() => TryShow(REWARD_HalloweenLife, needsConfig: true);
    public bool ShowHalloweenGameRewardVideo() => TryShow(REWARD_HalloweenGame, needsConfig: true);
    public bool ShowTileGameRewardVideo(string eventName) => TryShow(eventName);

    /// <param name="callback">Called after the player has received the reward, with the name of the place that offered the video.</param>
    public bool ShowWrongWordRewardVideo(Action<string>? callback) => TryShow(REWARD_WrongWord, needsConfig: true, callback);

    /// <inheritdoc cref="ShowWrongWordRewardVideo"/>
    public bool ShowPiggyBankVideo(Action<string>? callback) => TryShow(REWARD_PiggyBank, needsConfig: true, callback);

    public bool ShowLackCoinRewardVideo()
    {
        if (!TryShow(REWARD_LACKCOIN)) return false;
        Data.PlayerData.LackCoinsClose = 0;
        return true;
    }

    /// <summary>Returns by how many minutes a video shortens the wait for the next life.</summary>
    /// <param name="index">
    /// How many videos have already shortened the wait in this period. The very first video isn't counted, because it gives a whole life.
    /// </param>
    public static int GetButterFlyRewardTime(int index) => GetRewardMinutes(ADsConfig.ButterFlyRewardVideoConfig?.RewardTime, index);

    public static int GetHalloweenRewardTime(int index) => GetRewardMinutes(ADsConfig.HolidayLifeRewardVideoConfig?.RewardTime, index);

    /// <summary>
    /// Converts the usual number of coins for a video to the number for this player. It depends on the prices that this player pays for hints.
    /// </summary>
    public static int RewardCoins(int coins)
    {
        var business = Data.BusinessData;
        return business.IsHasHintDoubleKey ? coins * business.HintDouble : (int)MathF.Round(coins * business.EcnomicRewardVideoRatio);
    }

    /// <param name="name">One of the places for videos, such as <see cref="REWARD_SHOP"/>.</param>
    /// <param name="needsConfig">Whether the video is only available if the player's configuration contains the place.</param>
    private bool TryShow(string name, bool needsConfig = false, Action<string>? callback = null)
    {
        var place = VideoPlace.Find(name);
        place?.ReportClick?.Invoke();
        if ((needsConfig && place?.Config is null) || !NormalVideoIsAvailable())
        {
            Toast.Instance?.ShowMessage(ShowFailMsg);
            return false;
        }
        onRewarded = callback;
        BeeMgr.isReward = false;
        ShowAd(name, ADUtil.ShowRewardVideo);
        ReportDataManager.AllRewardedVideoDisplay(name);
        ReportDataManager.RewardadTimes();
        if (Data.PlayerData is { VideoTotalShowTimes: 0, NeedReportFirstVideoShow: true }) ReportDataManager.FirstTimeWatchVideo(name);
        onRewardedVideoAvailabilityChangedEvent?.Invoke(false);
        return true;
    }

    private void OnUserEarnedReward(string platform, string id, string videoId)
    {
        var name = currentLocation;
        var player = Data.PlayerData;
        var ecpm = ADUtil.FetchVideoAdEcpm();
        VideoPlace.Find(name)?.ReportCompletion?.Invoke();
        player.VideoTotalShowTimes++;
        player.VideoShowTimes++;
        PlayerInfoUtils.Setad_video_completed();
        var prizes = GiveReward(name);

        ReportDataManager.AllRewardedVideoComplete(name);
        BQAnalyReport.AdVideoComplete(GetVideoEnterPathName(name), platform, id, ecpm);
        FillModel(videoModel, name, platform, id, videoId, ecpm);
        EventDispatcher.TriggerEvent(GlobalEvents.GEWatched_Ad, WatchedVideo, videoModel.ecpm);
        if (LevelMaster.Instance is { } master) master.gamePtr.watchVideoCount++;
        BQAnalyReport.RewardAD(videoModel);
        ReportDataManager.AD_INCOME(videoModel.ecpm);
        // Shows the reward only after the video has been closed.
        Stage.Post(() => ShowReward(name, prizes));
    }

    /// <summary>Credits the reward for a video. Returns the prizes that a dialog should show.</summary>
    private static Prize[] GiveReward(string name)
    {
        var place = VideoPlace.Find(name);
        var location = place?.RewardLocation ?? RewardLocation.ad_unknown;
        if (Data.ProcessData.tvWrong3Guid) location = RewardLocation.Wrong3TV;
        Data.ProcessData.tvWrong3Guid = false;
        // Some rewards reveal letters on the board. If the computer slept during the video, the game may have returned to the title screen, where
        // there is no board. The player then gets the usual reward instead.
        var hasBoard = LevelMaster.Instance is not null;
        switch (name)
        {
            case REWARD_Bee when hasBoard:
                BeeMgr.isReward = true;
                Data.PropStatisticsData.AddReward(location, hint1: 1, hint2: 0, hint3: 0, coin: 0);
                BeeMgr.showBee?.Invoke();
                return [];
            case REWARD_WrongWord when hasBoard && place!.Config is { RewardHint: true }:
                Data.PropStatisticsData.AddReward(location, hint1: 1, hint2: 0, hint3: 0, coin: 0);
                EventDispatcher.TriggerEvent(GlobalEvents.AutoUseRewardNormalHint, name);
                return [];
            // These rewards are given by the callback that was passed when the video was started.
            case REWARD_BUTTERFLY or REWARD_HalloweenLife or REWARD_PiggyBank:
                return [];
        }
        if (name.StartsWith(REWARD_Tile) && TileProp.Find(CommonMethod.GetPropIdByEventName(name)) is { } prop) return [GiveTileProp(prop)];
        var prize = CreatePrize(name, place);
        Prize.Give(location, prize);
        return [prize];
    }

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
    private static Prize CreatePrize(string name, VideoPlace? place)
    {
        if (name == REWARD_Bee) return new(PrizeKind.NormalHints, Data.BeeData.Config?.BeforeGame_RV_BeeCount ?? 1);
        if (place?.Config is { RewardHint: true }) return new(PrizeKind.NormalHints, 1);
        return new(PrizeKind.Coins, RewardCoins(place?.Config?.RewardCoin ?? DefaultRewardCoins));
    }

    /// <summary>Shows the reward, and calls the callback of the place where the video was offered.</summary>
    private void ShowReward(string name, Prize[] prizes)
    {
        if (Music.Instance is { } music && music.IsEnabled()) music.UnPauseMusic();
        if (name.StartsWith(REWARD_Tile)) PageManager.Instance?.OpenUI("UITileGameReward", new TileGameRewardParam(prizes));
        else if (FindRewardDialog(name, prizes) is { } dialog)
            DialogController.Instance?.ShowDialog(dialog, DialogShow.STACK, new DialogData { Coins = prizes.Sum(static prize => prize.Count) });
        if (!IsMatchMaxCount()) EventDispatcher.TriggerEvent(GlobalEvents.RewardVideoRunOutOf);
        var callback = onRewarded;
        onRewarded = null;
        callback?.Invoke(name);
    }

    /// <summary>Returns the dialog that shows the reward, or null if no dialog is needed.</summary>
    private static DialogType? FindRewardDialog(string name, Prize[] prizes)
    {
        if (name == REWARD_BUTTERFLY) return DialogType.GiftLifeDialog;
        if (name == REWARD_HalloweenLife) return DialogType.HalloweenGiftLifeDialog;
        if (prizes.Length == 0) return null;
        if (name == REWARD_SUBWORLD) return DialogType.WinVideoRewardDialog;
        return prizes is [var prize] && prize.Kind == PrizeKind.NormalHints ? DialogType.HintRewardDialog : DialogType.Gift;
    }

    /// <param name="list">The minutes for the first, second, … video, separated by commas. The last number also applies to all later videos.</param>
    private static int GetRewardMinutes(string? list, int index)
    {
        if (index < 0 || list is null) return DefaultRewardMinutes;
        var parts = list.Split(',');
        return int.TryParse(parts[Math.Min(index, parts.Length - 1)], CultureInfo.InvariantCulture, out var minutes) ? minutes : DefaultRewardMinutes;
    }
}
