using System.Diagnostics.CodeAnalysis;

namespace Quillet.Game;

/// <summary>
/// Gives access to the player's data and to the configuration. Each part is created when it is first used. Parts can refer to each other even while they
/// are loading.
/// </summary>
public sealed partial class DataManager : Component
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
