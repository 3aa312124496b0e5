/*
 * Supplies the testers' console with titled values, each read from the game's live data by a small
 * function. ConsoleDialog walks through Groups when it starts, translates the titles and calls
 * GetValue, so a value shows the state at that moment and stays as it is until the console is
 * opened again. Values with several parts are built by Join, which puts a translated title before
 * each further part and leaves out an empty first line. PointsToUpload subtracts the last uploaded
 * score, which is stored as text; text that isn't a number counts as 0, so 500 points with "320"
 * uploaded give 180.
 */
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>A fact that the testers' console shows, such as the player's level.</summary>
/// <param name="Title">The key of the title's text.</param>
public sealed record ConsoleFact(string Title, Func<string> GetValue);

/// <summary>Lists the facts about the player, the configuration and the computer that the testers' console shows.</summary>
public static partial class ConsoleFacts
{
    /// <summary>
    /// Fills {0} of the translated VersionNumbers text. The number is fixed here and doesn't come
    /// from a received configuration; the fact ReceivedConfigurations shows the state of those.
    /// </summary>
    private const int MainVersion = 20;
    /// <summary>
    /// Goes into {1} of the same text, together with the translated Device title and the id from
    /// GetIDFA. The three form one argument, because the text has just two placeholders.
    /// </summary>
    private const int ActivityVersion = 11;
    /// <summary>
    /// Becomes the first line of the ShopVersion fact. Join gives that line no title of its own, as
    /// the fact's title already stands for it.
    /// </summary>
    private const int BusinessVersion = 21;

    /// <summary>
    /// The list is built once, when the class is first used, but it holds functions, so the data
    /// behind them is read at each call of GetValue. Putting a value in place of a function would
    /// freeze it at that first use. The console shows groups and facts in the order given here.
    /// Where a source can be absent, the function supplies a substitute: without an IapStore the
    /// product count is "0", and without a MapActivityCanvas in the scene the tutorial fact reads
    /// "null". Where Join starts with "", the value begins directly with the first titled line.
    /// </summary>
    public static IReadOnlyList<(string Group, ConsoleFact[] Facts)> Groups { get; } =
    [
        ("Player",
        [
            new(Titles.Segment, static () => Join(Business.PlayerTag,
                (Titles.PriceFactor, Business.HintDouble), (Titles.BulbPrice, Data.SkillData.NormalHintCost))),
            new(Titles.HalfOfPlayers, static () => $"{PlatformUtil.GetUserIDGroup}"),
            new(Titles.SpentDollars, static () => $"{Business.PlayerCostMoney:N2}"),
            new(Titles.DoPopupsWait, static () => $"{Data.ProcessData.Show13UserGuid}"),
            new(Titles.IsMapTutorialShown, static () => SceneComponents.Find<MapActivityCanvas>()?.MapSceneGuidIsShowing.ToString() ?? "null"),
            new(Titles.PlayMode, static () => $"{Data.LevelData.gameMode},--{Data.ProcessData.LevelTemp}"),
            new(Titles.Email, static () => Data.FireBaseData.FBUserEmail),
        ]),
        ("Where the player came from",
        [
            new(Titles.HasAttribution, static () => $"{Data.AdData.IsHasConversionData}"),
            new(Titles.Campaign, static () => Data.AdData.ChannelConversion),
            new(Titles.CampaignStatus, static () => Data.AdData.ChannelGroupId),
        ]),
        ("Shop and ads",
        [
            new(Titles.ViewedProductCount, static () => $"{Business.PlayerClickItemTimes}"),
            new(Titles.ProductCount, static () => $"{Business.ConfigData.IapStore?.GetIapItems().Count ?? 0}"),
            new(Titles.BoughtProducts, static () => JsonConvert.SerializeObject(Data.ShopData.PurchasedItems, Formatting.Indented)),
            new(Titles.MostExpensiveProduct, GetMostExpensiveProduct),
            new(Titles.ShopGroup, static () => Data.ShopData.GroupId),
            new(Titles.ShopAndSignIn, static () => Join(Data.ShopData.GroupId,
                (Titles.SignInId, Data.FireBaseData.FBUserID), (Titles.SignInResponse, Data.ProcessData.tempFBInfo))),
            new(Titles.VideosLeftToday, static () => $"{AppFacade.Instance.GetAdManager.VideoMaxCount - Data.PlayerData.VideoShowTimes}"),
            new(Titles.MaxAdsPerDay, static () => $"{Business.ConfigData.ADsConfig.InterstitialMaxCount}"),
        ]),
        ("Prices",
        [
            new(Titles.PriceGroup, static () => Join(Business.EconomicGroupAB,
                (Titles.HalloweenLevel, Halloween.playedLevel),
                (Titles.HalloweenRound, Halloween.Round),
                (Titles.HalloweenBox, Halloween.rewardBoxIndex),
                (Titles.HalloweenRoundsToday, Halloween.Night.levelGropuIndex.Length),
                (Titles.HalloweenLevelCount, Data.BigActivitysdata.Config.levelGroup.Sum(static group => group.Length)))),
            new(Titles.PriceRandomNumber, static () => $"{Business.RandId}"),
            new(Titles.ShopVersion, static () => Join($"{BusinessVersion}",
                (Titles.ButterflyWords, Data.ProcessData.currentButterfly), (Titles.SparklePrice, CPlayerPrefs.GetInt(PrefKeys.MultiHint_Cost)))),
        ]),
        ("Levels",
        [
            new(Titles.WordList, static () => "0"),
            // The "number" of word files is the random id of this computer.
            new(Titles.WordFiles, static () => $"{Text(Titles.Number)} {PlatformUtil.GetIDFA()}"),
            new(Titles.WordGroup, static () => Data.PlayerData.PlayerWordGroup),
            new(Titles.HasHardLevels, static () => $"{HasHardLevels}"),
            new(Titles.MinCoinsForHardLevels, static () => $"{Business.ConfigData.LevelDifficultyConfig?.LevelDifficultyAdjustCoins ?? 0}"),
            new(Titles.LevelsBeforeHardLevel, static () => $"{Business.ConfigData.LevelDifficultyConfig?.LevelDifficultyAdjustIndex ?? 0}"),
            new(Titles.LastHardLevel, static () => $"{Data.LevelData.DynamicLevel}"),
            new(Titles.HardWordFiles, static () => HasHardLevels ? $"{Text(Titles.Number)} {PlatformUtil.GetDeviceId()}" : Text(Titles.NoFiles)),
            new(Titles.ButterflyGroup, static () => Join(Data.ButterflyData.GroupAB,
                (Titles.PlayerId, PlatformUtil.GetIDFA()), (Titles.Number, PlatformUtil.GetDeviceId()))),
        ]),
        ("Points and the tournament",
        [
            new(Titles.PointsToUpload, static () => $"{PointsToUpload}"),
            new(Titles.LastUpload, static () => Join("",
                (Titles.UploadedLevels, Data.RankData.Previouslevel),
                (Titles.UploadedPoints, Data.RankData.PreviousScore),
                (Titles.UploadHistory, Data.ProcessData.rankUploadInfo))),
            new(Titles.DoStarUploadsFail, static () => $"{Data.WeekendRankData.TestUploadNetFail.Value}"),
        ]),
        ("Configuration",
        [
            new(Titles.RequestedVersions, static () => string.Format(null, Text(Titles.VersionNumbers),
                MainVersion, $"{ActivityVersion} {Text(Titles.Device)} {PlatformUtil.GetIDFA()}")),
            new(Titles.ReceivedConfigurations, static () => string.Format(null, Text(Titles.ConfigurationStates),
                Data.ProcessData.GetMainConfig, Data.ProcessData.GetActivityConfig)),
            new(Titles.SegmentChanges, static () => Join("",
                (Titles.HighToCampaign, Data.SourceData?.HighiapToCampaign), (Titles.SuperHighToCampaign, Data.SourceData?.SuperhighiapToCampaign))),
        ]),
        ("Computer",
        [
            new(Titles.ComputerId, PlatformUtil.GetIDFA),
            new(Titles.IsWideScreen, static () => Join($"{CommUtil.IsPad()}", (Titles.RankingWeek, Data.RankData.Currentweek))),
            new(Titles.CloudId, static () => Join($"{DataSyncManager.DeviceId} | {PlatformUtil.GetDeviceId()}",
                (Titles.OtherGame, Data.PushAppData.GetPushStates()))),
            new(Titles.AdIdAndTransferCode, static () => $"{PlatformUtil.GetAdId()}\n{AppFacade.Instance.GetTransferManager.ExchangeCode}".Trim()),
        ]),
    ];

    /// <summary>The points that the player has won since the last upload to the ranking.</summary>
    public static int PointsToUpload =>
        Data.ScoreData.All_PlayerScore - (int.TryParse(Data.RankData.PreviousScore, out var uploadedScore) ? uploadedScore : 0);

    /// <summary>
    /// Looked up at each use instead of being kept in a field, so the facts follow if Data holds
    /// another object by the time the console is opened again.
    /// </summary>
    private static BusinessData Business => Data.BusinessData;
    /// <summary>
    /// Covers the player's own state in the activity. The number of levels in the PriceGroup fact
    /// comes from the activity's Config instead, by adding up the lengths of its level groups:
    /// groups of 5, 5 and 8 levels would give 18.
    /// </summary>
    private static LocalHalloweenData Halloween => Data.BigActivitysdata.localHalloweenData;
    /// <summary>
    /// Depends on whether an additional word library is attached, not on LevelDifficultyConfig. The
    /// coin and index facts can therefore show numbers while this is false. HardWordFiles uses the
    /// same test to choose between the device id and the "no files" text.
    /// </summary>
    private static bool HasHardLevels => Data.WordData.AttatchWordLib is not null;

    /// <summary>
    /// For keys used inside a value. The Title of a ConsoleFact must stay an untranslated key,
    /// because ConsoleDialog translates it; calling this there would translate it twice, and
    /// already while the list is being built.
    /// </summary>
    private static string Text(string key) => LanguageManager.Get(key);

    /// <summary>Joins a value with further values, each on a line of its own after its title.</summary>
    private static string Join(string value, params (string Title, object? Value)[] others) =>
        string.Join('\n', others.Select(static other => $"{Text(other.Title)} {other.Value}").Prepend(value).Where(static line => line != ""));

    /// <summary>
    /// Tries three sources in order: the most expensive bought item, the shop's default limited
    /// offer, and a translated text for "none". A product shown by this fact may thus be one that
    /// was offered and not bought.
    /// </summary>
    private static string GetMostExpensiveProduct()
    {
        // The length pattern fails for null as well as for an empty string, so both lead on to the
        // offer.
        if (Data.GetMaxPriceIapItem() is { Length: > 0 } bought) return bought;
        // A missing IapStore yields null here, which fails the pattern just as an empty offer
        // does, and the text for NoProduct is returned. The result is therefore not blank unless
        // that translation is.
        return Business.ConfigData.IapStore?.DefaultLimitedOffer is { Length: > 0 } offered ? offered : Text(Titles.NoProduct);
    }
}
