/*
 * Holds the keys under which the console's texts are looked up, for the list of facts in the other
 * part of this class. A key reaches the table of texts by one of two ways: as the title of a
 * ConsoleFact it is translated by ConsoleDialog when the dialog starts, while keys inside a value
 * go through Text or Join when that value is read. Some keys stand for values instead of titles,
 * such as NoProduct and NoFiles.
 */
namespace Quillet.Game;

public static partial class ConsoleFacts
{
    /// <summary>
    /// The keys of the titles. The game's table of texts translates them into English. The constants are named after these translations, because some
    /// keys say something else.
    /// </summary>
    private static class Titles
    {
        /// <summary>
        /// The strings are looked up as they stand, so their punctuation and spaces belong to the
        /// key: HalloweenRound starts with a space and ButterflyGroup ends with one. Tidying a key
        /// here would ask the table for a different text. VersionNumbers and ConfigurationStates
        /// are translated first and then filled by string.Format, so their translations need {0}
        /// and {1} as well; a translation without {1} would drop the second value. Number is shared
        /// by several facts.
        /// </summary>
        public const string
            Segment = "玩家标签:",
            PriceFactor = "hint倍率：",
            BulbPrice = "NormalHint:",
            HalfOfPlayers = "用户分组",
            SpentDollars = "用户总花费:",
            DoPopupsWait = "guidLevel:",
            IsMapTutorialShown = "MapSceneGuidIsShowing:",
            PlayMode = "当前模式",
            Email = "Email:",

            HasAttribution = "appsflyer收到数据?:",
            Campaign = "appsflyerID:",
            CampaignStatus = "appsflyerGroupID:",

            ViewedProductCount = "玩家点击购买次数:",
            ProductCount = "初始化内购数量:",
            BoughtProducts = "已经购买过的内购id:",
            MostExpensiveProduct = "新购买过的最大内购id:",
            NoProduct = "无",
            ShopGroup = "用户随机分组id:",
            ShopAndSignIn = "商业化AB:",
            SignInId = ":fbID",
            SignInResponse = ":用户FB信息:",
            VideosLeftToday = "视频剩余次数:",
            MaxAdsPerDay = "插屏总次数:",

            PriceGroup = "经济配置：",
            HalloweenLevel = "万圣节活动关卡：",
            HalloweenRound = " 轮数：",
            HalloweenBox = "rewardindex:",
            HalloweenRoundsToday = " 当天总轮数：",
            HalloweenLevelCount = " 总关卡数：",
            PriceRandomNumber = "经济配置随机数：",
            ShopVersion = "商业化版本号:",
            ButterflyWords = "蝴蝶玩法词库:",
            SparklePrice = "闪电道具价格:",

            WordList = "词库号:",
            WordFiles = "词库资源号:",
            Number = "号：",
            WordGroup = "用户词库分层",
            HasHardLevels = "是否有动态关卡:",
            MinCoinsForHardLevels = "动态关卡最低持有金币LevelDifficultyAdjustCoins:",
            LevelsBeforeHardLevel = "动态关卡LevelDifficultyAdjustIndex:",
            LastHardLevel = "上一个动态关卡：",
            HardWordFiles = "有没有困难关卡",
            NoFiles = "没有",
            ButterflyGroup = "蝴蝶AB配置: ",
            PlayerId = "用户ID：",

            PointsToUpload = "本周得分",
            LastUpload = "上传分数情况",
            UploadedLevels = "关卡数:",
            UploadedPoints = "分数:",
            UploadHistory = "上传情况:",
            DoStarUploadsFail = "锦标赛上传必失败：",

            RequestedVersions = "用户请求的version号",
            VersionNumbers = "主版本号{0}活动版本号{1}",
            Device = "最新的BIUUID",
            ReceivedConfigurations = "配置文件情况：",
            ConfigurationStates = "主配置{0}活动{1}",
            SegmentChanges = "配置相关",
            HighToCampaign = "HighiapToCampaign",
            SuperHighToCampaign = "SuperhighiapToCampaign",

            ComputerId = "FirebaseId",
            IsWideScreen = "是否是pad",
            RankingWeek = "排行榜第几周：",
            CloudId = "同步设备ID：",
            OtherGame = "==内推:",
            AdIdAndTransferCode = "广告id和兑换码:";
    }
}
