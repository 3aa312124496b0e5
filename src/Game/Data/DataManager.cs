using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Gives access to the player's data and to the configuration. Each part is created when it is first used. Parts can refer to each other even while they
/// are loading.
/// </summary>
public sealed class DataManager : Component
{
    private static readonly PerStage<RepGiftData?> GiftDataPerStage = new();
    private static readonly PerStage<List<RepGiftData>?> SaleDataPerStage = new();

    /// <summary>The server's current offer: a gift pack, or the first pack of a sale. All packs of a sale have the same start and end.</summary>
    public static RepGiftData? Offer => GiftData ?? ActivatyGiftData?[0];

    /// <summary>The gift pack that the server offers now; null if there is none.</summary>
    public static RepGiftData? GiftData { get => GiftDataPerStage.Value; set => GiftDataPerStage.Value = value; }

    /// <summary>The packs of the sale that the server offers now; null if there is no sale.</summary>
    public static List<RepGiftData>? ActivatyGiftData { get => SaleDataPerStage.Value; set => SaleDataPerStage.Value = value; }

    // Data about the player
    public PlayerData PlayerData => GetOrLoad(ref field);
    public CurrencyData CurrencyData => GetOrLoad(ref field);
    public LocalInfo Localinfo => field ??= new();
    public ProcessData ProcessData => GetOrLoad(ref field);
    public PushNotificationData PushNotificationData => GetOrLoad(ref field);

    // Data for the word game
    public LevelData LevelData => GetOrLoad(ref field);
    public WordData WordData => GetOrLoad(ref field);
    public BonusData BonusData { get => field ??= new(); set; }
    public SkillData SkillData => GetOrLoad(ref field);
    public GuideData GuideData => GetOrLoad(ref field);
    public BeeData BeeData => GetOrLoad(ref field);
    public SliderData sliderData => field ??= new();

    // Data for reports and configuration
    public ReportData ReportData => GetOrLoad(ref field);
    public ReportWordData ReportWordData { get => field ??= new(); set; }
    public BusinessData BusinessData => GetOrLoad(ref field);

    // Data for the shop and ads
    public PurchaseData ShopData => GetOrLoad(ref field);
    public AdvertisementData AdData => GetOrLoad(ref field);
    public PropStatisticsData PropStatisticsData => GetOrLoad(ref field);

    // Data for game modes, activities and offers
    public ButterflyData ButterflyData => GetOrLoad(ref field);
    public WeekendRankData WeekendRankData => GetOrLoad(ref field);
    public GoldPigData GoldpigData => GetOrLoad(ref field);
    public CurrentActivityData CurrentActivityData => GetOrLoad(ref field);
    public BigActivitysData BigActivitysdata => GetOrLoad(ref field, static data => data.Init());
    public PiggyBankData PiggyBankData => GetOrLoad(ref field);
    public SaleActivityData SaleActivityData => GetOrLoad(ref field);
    public PushAppData PushAppData => GetOrLoad(ref field, static data => data.Init());

    // Data for scores and friends
    public ScoreData ScoreData => GetOrLoad(ref field);
    public RankData RankData => GetOrLoad(ref field, static data => data.Init());
    public FireBaseData FireBaseData => GetOrLoad(ref field);

    // These configurations are null until they have been loaded.
    public IronSourceData? SourceData { get; set; }
    public OnlineBackgroundList? ListBackgroundData { get; set; }
    public LocalBackgroundEffectList? ListBackgroundEffectData { get; set; }
    public MapData? MapData { get; set; }

    private bool HasUserConfig => BusinessData.ConfigData.GetCurrentUserConfig() is not null;

    /// <summary>Loads the data that the game needs first. The work is spread over several frames, so that the loading screen keeps moving.</summary>
    public IEnumerator<Wait> Init()
    {
        // Reading a property loads its data. The values themselves aren't needed here.
        _ = (CurrentActivityData, BusinessData, ShopData);
        yield return Wait.FrameEnd;
        _ = PlayerData;
        yield return Wait.FrameEnd;
        _ = SkillData;
        yield return Wait.FrameEnd;
        _ = LevelData;
        yield return Wait.FrameEnd;
        _ = AdData;
        yield return Wait.FrameEnd;
        _ = CurrencyData;
        yield return Wait.FrameEnd;
        _ = (ReportData, GuideData);
        yield return Wait.FrameEnd;
        _ = (ScoreData, Localinfo, PushAppData, WeekendRankData, SaleActivityData, GoldpigData);
    }

    /// <summary>Loads the levels of a sub-world, unless they are loaded already. After an error, <see cref="WordData"/> contains no levels.</summary>
    public void LoadLevel(int world, int subWorld)
    {
        var index = world * Const.NUM_SUBWORLD + subWorld + 1;
        if (WordData.GameNormalSubWorld?.Number == index) return;
        WordData.GameNormalSubWorld = null;
        try
        {
            WordData.GameNormalSubWorld = LevelAssetLoadUtils.GetSubWorld(world, subWorld);
            WordData.GameNormalSubWorld.Number = index;
        }
        catch (Exception error) when (error is IOException or JsonException) { KeelLog.Log.Exception(error); }
    }

    /// <summary>
    /// Returns the level to play. Players with many coins sometimes get a harder version of a new level, if the server has sent any. This is decided
    /// only once for each new level.
    /// </summary>
    public GameLevel? GetGameLevel(int worldIndex, int subWorldIndex, int levelIndex)
    {
        LevelData.IsDynamicLevel = false;
        if (!HasUserConfig || BusinessData.ConfigData.LevelDifficultyConfig is not { } difficulty)
        {
            // "The segment has no configuration, so the normal level is loaded"
            KeelLog.Log.Info("用户分层数据空，加载默认关卡");
            return GetNormalLevel(levelIndex);
        }
        if (WordData.AttatchWordLib is null)
        {
            // "There are no hard levels, so the normal one is loaded"
            KeelLog.Log.Info("动态关卡数据空，加载默认关卡");
            return GetNormalLevel(levelIndex);
        }
        var wasHardBefore = LevelData.CurrentLevelType == LevelData.LevelType.Hard;
        if (!wasHardBefore && !IsReadyForHardLevel(difficulty)) return GetNormalLevel(levelIndex);
        if (WordData.GameHardSubWorld?.GetGameLevel(levelIndex) is not { } hardLevel) return GetNormalLevel(levelIndex);

        // "Entering the hard level again", or "for the first time"
        KeelLog.Log.Info(wasHardBefore ? "再次进入动态关卡" : "第一次进入动态关卡");
        LevelData.DynamicLevel = LevelData.CurrentAbsUnlockLevel;
        LevelData.CurrentLevelType = LevelData.LevelType.Hard;
        LevelData.IsDynamicLevel = true;
        return hardLevel;
    }

    /// <summary>
    /// Returns the id of the latest product that the player has bought and that is still for sale. Returns "" if there is none, and null without a
    /// configuration.
    /// </summary>
    public string? GetMaxPriceIapItem()
    {
        if (!HasUserConfig) return null;
        var offered = ShopData.ServerProductList;
        return ShopData.PurchasedItems.Keys.LastOrDefault(offered.ContainsKey) is { } bought ? offered[bought].id : "";
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused) SaveStoredValues();
    }

    protected override void OnPause(bool paused)
    {
        if (paused) SaveStoredValues();
    }

    protected override void OnQuit() => SaveStoredValues();

    /// <summary>Writes all stored values to the disk at the end of this frame.</summary>
    private static void SaveStoredValues()
    {
        CPlayerPrefs.Save();
        UPlayerPrefs.Save();
    }

    private GameLevel? GetNormalLevel(int levelIndex)
    {
        LevelData.CurrentLevelType = LevelData.LevelType.Easy;
        return WordData.GameNormalSubWorld?.GetGameLevel(levelIndex);
    }

    private bool IsReadyForHardLevel(UserConfigLevelDifficulty difficulty) =>
        LevelData.CurrentLevelType == LevelData.LevelType.Default
        && CurrencyData.CurrentBalance >= difficulty.LevelDifficultyAdjustCoins
        && LevelData.CurrentAbsUnlockLevel - LevelData.DynamicLevel >= difficulty.LevelDifficultyAdjustIndex;

    private static T GetOrLoad<T>([NotNull] ref T? data) where T : class, IData, new() => GetOrLoad(ref data, static data => data.Initilize());

    private static T GetOrLoad<T>([NotNull] ref T? data, Action<T> load) where T : class, new()
    {
        if (data is not null) return data;
        // The new object is assigned before its values are loaded, because other objects may need it while it loads.
        data = new();
        load(data);
        return data;
    }
}
