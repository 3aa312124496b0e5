using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>A fact that the testers' console shows, such as the player's level.</summary>
/// <param name="Title">The key of the title's text. The game's table of texts translates the Chinese keys into English.</param>
public sealed record ConsoleFact(string Title, Func<string> GetValue);

/// <summary>Lists the facts about the player, the configuration and the computer that the testers' console shows.</summary>
public static class ConsoleFacts
{
    private const int MainVersion = 20, ActivityVersion = 11, BusinessVersion = 21;

    public static IReadOnlyList<(string Group, ConsoleFact[] Facts)> Groups { get; } =
    [
        ("Player",
        [
            new("玩家标签:", static () => Join(Business.PlayerTag, ("hint倍率：", Business.HintDouble), ("NormalHint:", Data.SkillData.NormalHintCost))),
            new("用户分组", static () => $"{PlatformUtil.GetUserIDGroup}"),
            new("用户总花费:", static () => $"{Business.PlayerCostMoney:N2}"),
            new("guidLevel:", static () => $"{Data.ProcessData.Show13UserGuid}"),
            new("MapSceneGuidIsShowing:", static () => SceneComponents.Find<MapActivityCanvas>() is { } canvas ? $"{canvas.MapSceneGuidIsShowing}" : "null"),
            new("当前模式", static () => $"{Data.LevelData.gameMode},--{Data.ProcessData.LevelTemp}"),
            new("Email:", static () => Data.FireBaseData.FBUserEmail),
        ]),
        ("Where the player came from",
        [
            new("appsflyer收到数据?:", static () => $"{Data.AdData.IsHasConversionData}"),
            new("appsflyerID:", static () => Data.AdData.ChannelConversion),
            new("appsflyerGroupID:", static () => Data.AdData.ChannelGroupId),
        ]),
        ("Shop and ads",
        [
            new("玩家点击购买次数:", static () => $"{Business.PlayerClickItemTimes}"),
            new("初始化内购数量:", static () => $"{Business.ConfigData.IapStore?.GetIapItems().Count ?? 0}"),
            new("已经购买过的内购id:", static () => JsonConvert.SerializeObject(Data.ShopData.PurchasedItems, Formatting.Indented)),
            new("新购买过的最大内购id:", GetMostExpensiveItem),
            new("用户随机分组id:", static () => Data.ShopData.GroupId),
            new("商业化AB:", static () => Join(Data.ShopData.GroupId, (":fbID", Data.FireBaseData.FBUserID), (":用户FB信息:", Data.ProcessData.tempFBInfo))),
            new("视频剩余次数:", static () => $"{AppFacade.Instance.GetAdManager.VideoMaxCount - Data.PlayerData.VideoShowTimes}"),
            new("插屏总次数:", static () => $"{Business.ConfigData.ADsConfig.InterstitialMaxCount}"),
        ]),
        ("Prices",
        [
            new("经济配置：", static () => Join(Business.EconomicGroupAB,
                ("万圣节活动关卡：", Halloween.playedLevel), (" 轮数：", Halloween.Round), ("rewardindex:", Halloween.rewardBoxIndex),
                (" 当天总轮数：", Halloween.Night.levelGropuIndex.Length),
                (" 总关卡数：", Data.BigActivitysdata.Config.levelGroup.Sum(static group => group.Length)))),
            new("经济配置随机数：", static () => $"{Business.RandId}"),
            new("商业化版本号:", static () => Join($"{BusinessVersion}",
                ("蝴蝶玩法词库:", Data.ProcessData.currentButterfly), ("闪电道具价格:", CPlayerPrefs.GetInt(PrefKeys.MultiHint_Cost)))),
        ]),
        ("Levels",
        [
            new("词库号:", static () => "0"),
            new("词库资源号:", static () => $"{Text("号：")} {PlatformUtil.GetIDFA()}"),
            new("用户词库分层", static () => Data.PlayerData.PlayerWordGroup),
            new("是否有动态关卡:", static () => $"{HasHardLevels}"),
            new("动态关卡最低持有金币LevelDifficultyAdjustCoins:", static () => $"{Business.ConfigData.LevelDifficultyConfig?.LevelDifficultyAdjustCoins ?? 0}"),
            new("动态关卡LevelDifficultyAdjustIndex:", static () => $"{Business.ConfigData.LevelDifficultyConfig?.LevelDifficultyAdjustIndex ?? 0}"),
            new("上一个动态关卡：", static () => $"{Data.LevelData.DynamicLevel}"),
            new("有没有困难关卡", static () => HasHardLevels ? $"{Text("号：")} {PlatformUtil.GetDeviceId()}" : Text("没有")),
            new("蝴蝶AB配置: ", static () => Join(Data.ButterflyData.GroupAB, ("用户ID：", PlatformUtil.GetIDFA()), ("号：", PlatformUtil.GetDeviceId()))),
        ]),
        ("Points and the tournament",
        [
            new("本周得分", static () => $"{PointsToUpload}"),
            new("上传分数情况", static () => Join("",
                ("关卡数:", Data.RankData.Previouslevel), ("分数:", Data.RankData.PreviousScore), ("上传情况:", Data.ProcessData.rankUploadInfo))),
            new("锦标赛上传必失败：", static () => $"{Data.WeekendRankData.TestUploadNetFail.Value}"),
        ]),
        ("Configuration",
        [
            new("用户请求的version号", static () => string.Format(null, Text("主版本号{0}活动版本号{1}"),
                MainVersion, $"{ActivityVersion} {Text("最新的BIUUID")} {PlatformUtil.GetIDFA()}")),
            new("配置文件情况：", static () => string.Format(null, Text("主配置{0}活动{1}"), Data.ProcessData.GetMainConfig, Data.ProcessData.GetActivityConfig)),
            new("配置相关", static () => Join("",
                ("HighiapToCampaign", Data.SourceData?.HighiapToCampaign), ("SuperhighiapToCampaign", Data.SourceData?.SuperhighiapToCampaign))),
        ]),
        ("Computer",
        [
            new("FirebaseId", PlatformUtil.GetIDFA),
            new("是否是pad", static () => Join($"{CommUtil.IsPad()}", ("排行榜第几周：", Data.RankData.Currentweek))),
            new("同步设备ID：", static () => Join($"{DataSyncManager.DeviceId} | {PlatformUtil.GetDeviceId()}", ("==内推:", Data.PushAppData.GetPushStates()))),
            new("广告id和兑换码:", static () => $"{PlatformUtil.GetAdId()}\n{AppFacade.Instance.GetTransferManager.ExchangeCode}".Trim()),
        ]),
    ];

    /// <summary>The points that the player has won since the last upload to the ranking.</summary>
    public static int PointsToUpload =>
        Data.ScoreData.All_PlayerScore - (int.TryParse(Data.RankData.PreviousScore, out var uploadedScore) ? uploadedScore : 0);

    private static BusinessData Business => Data.BusinessData;
    private static LocalHalloweenData Halloween => Data.BigActivitysdata.localHalloweenData;
    private static bool HasHardLevels => Data.WordData.AttatchWordLib is not null;

    private static string Text(string key) => LanguageManager.Get(key);

    /// <summary>Joins a value with further values, each on a line of its own after its title.</summary>
    private static string Join(string value, params (string Title, object? Value)[] others) =>
        string.Join('\n', others.Select(static other => $"{Text(other.Title)} {other.Value}").Prepend(value).Where(static line => line != ""));

    private static string GetMostExpensiveItem()
    {
        if (Data.GetMaxPriceIapItem() is { Length: > 0 } bought) return bought;
        return Business.ConfigData.IapStore?.DefaultLimitedOffer is { Length: > 0 } offered ? offered : Text("无");
    }
}
