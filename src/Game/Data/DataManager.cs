using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Makes and hands out the parts of the player's memory, each when it is first asked for. A part can be asked for while
/// it loads itself.
/// </summary>
public sealed class DataManager : Component
{
    private static readonly PerStage<RepGiftData?> _giftData = new();
    private static readonly PerStage<List<RepGiftData>?> _activatyGiftData = new();

    /// <summary>What the server offers: a gift pack, or the packs of a sale, of which the first tells when they show themselves.</summary>
    public static RepGiftData? Offer => GiftData ?? ActivatyGiftData?[0];
    public static RepGiftData? GiftData { get => _giftData.Value; set => _giftData.Value = value; }
    public static List<RepGiftData>? ActivatyGiftData { get => _activatyGiftData.Value; set => _activatyGiftData.Value = value; }

    // Who the player is and what they own
    public PlayerData PlayerData => field ?? Load(field = new());
    public CurrencyData CurrencyData => field ?? Load(field = new());
    public LocalInfo Localinfo => field ??= new();
    public ProcessData ProcessData => field ?? Load(field = new());
    public PushNotificationData PushNotificationData => field ?? Load(field = new());

    // The word game
    public LevelData LevelData => field ?? Load(field = new());
    public WordData WordData => field ?? Load(field = new());
    public BonusData BonusData { get => field ??= new(); set; }
    public SkillData SkillData => field ?? Load(field = new());
    public GuideData GuideData => field ?? Load(field = new());
    public BeeData BeeData => field ?? Load(field = new());
    public SliderData sliderData => field ??= new();

    // Reports and configuration
    public ReportData ReportData => field ?? Load(field = new());
    public ReportWordData ReportWordData { get => field ??= new(); set; }
    public BusinessData BusinessData => field ?? Load(field = new());

    // The shop and ads
    public PurchaseData ShopData => field ?? Load(field = new());
    public AdvertisementData AdData => field ?? Load(field = new());
    public PropStatisticsData PropStatisticsData => field ?? Load(field = new());

    // Modes, activities and offers
    public ButterflyData ButterflyData => field ?? Load(field = new());
    public WeekendRankData WeekendRankData => field ?? Load(field = new());
    public GoldPigData GoldpigData => field ?? Load(field = new());
    public CurrentActivityData CurrentActivityData => field ?? Load(field = new());
    public BigActivitysData BigActivitysdata => field ?? Load(field = new(), static data => data.Init());
    public PiggyBankData PiggyBankData => field ?? Load(field = new());
    public SaleActivityData SaleActivityData => field ?? Load(field = new());
    public PushAppData PushAppData => field ?? Load(field = new(), static data => data.Init());

    // Points and friends
    public ScoreData ScoreData => field ?? Load(field = new());
    public RankData RankData => field ?? Load(field = new(), static data => data.Init());
    public FireBaseData FireBaseData => field ?? Load(field = new());

    // None until somebody has loaded them.
    public IronSourceData? SourceData { get; set; }
    public OnlineBackgroundList? ListBackgroundData { get; set; }
    public LocalBackgroundEffectList? ListBackgroundEffectData { get; set; }
    public MapData? MapData { get; set; }

    private bool HasUserConfig => BusinessData.ConfigData.GetCurrentUserConfig() is not null;

    /// <summary>Loads what the start needs, spread over some frames.</summary>
    public IEnumerator<Wait> Init()
    {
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

    /// <summary>Has both stores on the disk with the end of this frame, or of the pause that begins.</summary>
    public static void SavePrefsData()
    {
        CPlayerPrefs.Save();
        UPlayerPrefs.Save();
    }

    /// <summary>Loads the levels of the sub-world that is to be played, unless they are there already. None are there if that fails.</summary>
    public void LoadLevel(int currentWorld, int currentSubWorld)
    {
        var index = currentWorld * Const.NUM_SUBWORLD + currentSubWorld + 1;
        if (WordData.GameNormalSubWorld?.index == index) return;
        WordData.GameNormalSubWorld = null;
        try
        {
            WordData.GameNormalSubWorld = LevelAssetLoadUtils.GetSubWorld(currentWorld, currentSubWorld);
            WordData.GameNormalSubWorld.index = index;
        }
        catch (Exception error) when (error is IOException or JsonException) { KeelLog.Log.Exception(error); }
    }

    /// <summary>
    /// The level to play, from the loaded sub-world. For a player who has coins to spare it is now and then a harder
    /// one, if there are any. That is decided once for each new level.
    /// </summary>
    public GameLevel? GetGameLevel(int worldIndex, int subWorldIndex, int levelIndex)
    {
        LevelData.IsDynamicLevel = false;
        if (!HasUserConfig || BusinessData.ConfigData.LevelDifficultyConfig is not { } difficulty)
        {
            KeelLog.Log.Info("用户分层数据空，加载默认关卡");
            return NormalLevel(levelIndex);
        }
        if (WordData.AttatchWordLib is null)
        {
            KeelLog.Log.Info("动态关卡数据空，加载默认关卡");
            return NormalLevel(levelIndex);
        }
        var again = LevelData.CurrentLevelType == LevelData.LevelType.Hard;
        if ((!again && !IsReadyForHardLevel(difficulty)) || WordData.GameHardSubWorld?.GetGameLevel(levelIndex) is not { } hard)
            return NormalLevel(levelIndex);

        KeelLog.Log.Info(again ? "再次进入动态关卡" : "第一次进入动态关卡");
        LevelData.DynamicLevel = LevelData.CurrentAbsUnlockLevel;
        LevelData.CurrentLevelType = LevelData.LevelType.Hard;
        LevelData.IsDynamicLevel = true;
        return hard;
    }

    /// <summary>The product bought last, of those that the server still offers. None without a configuration, empty without a match.</summary>
    public string? GetMaxPriceIapItem()
    {
        if (!HasUserConfig) return null;
        var offered = ShopData.ServerProductList;
        return ShopData.PurchasedItems.Keys.LastOrDefault(offered.ContainsKey) is { } bought ? offered[bought].id : "";
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused) SavePrefsData();
    }

    protected override void OnPause(bool paused)
    {
        if (paused) SavePrefsData();
    }

    protected override void OnQuit() => SavePrefsData();

    private GameLevel? NormalLevel(int levelIndex)
    {
        LevelData.CurrentLevelType = LevelData.LevelType.Easy;
        return WordData.GameNormalSubWorld?.GetGameLevel(levelIndex);
    }

    private bool IsReadyForHardLevel(UserConfigLevelDifficulty difficulty) =>
        LevelData.CurrentLevelType == LevelData.LevelType.Default
        && CurrencyData.CurrentBalance >= difficulty.LevelDifficultyAdjustCoins
        && LevelData.CurrentAbsUnlockLevel - LevelData.DynamicLevel >= difficulty.LevelDifficultyAdjustIndex;

    private static T Load<T>(T data) where T : IData
    {
        data.Initilize();
        return data;
    }

    private static T Load<T>(T data, Action<T> initialise)
    {
        initialise(data);
        return data;
    }
}
