using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The configuration of the gardens: unlock levels, prices, number of levels and gifts. A default ships with the game. The service can send another
/// version, which is cached for starts without a network.
/// </summary>
public sealed class ButterflyData : IData
{
    private const string AssetName = Const.LocalButterflyConfigFileName;

    private const string CacheFileIdKey = "ButtflyCacheFileId", TestGroupNumberKey = "ButtflyABRand";

    /// <summary>The name under which the download manager requests and caches this configuration.</summary>
    private const string DownloadEvent = "ButtflyAssetEvent";

    /// <summary>Keeps the gardens locked until a configuration is loaded. No player reaches this level.</summary>
    private const int UnreachableLevel = 1_000_000;

    // The first sub-world of the main map has fewer levels than the others.
    private const int FirstSubWorldLevelCount = Const.NUM_FIRSTLEVEL, SubWorldLevelCount = Const.NUM_LEVEL;

    /// <summary>The value of <see cref="UnlockLevel"/> when gardens were last unlocked.</summary>
    private int checkedUnlockLevel;

    /// <summary>The classic level that the player must have passed to unlock the gardens.</summary>
    public int UnlockLevel { get; private set; } = UnreachableLevel;

    /// <summary>The classic level that opens the first garden.</summary>
    public int FirstUnlockLevel { get; private set; } = UnreachableLevel;

    /// <summary>The price of three lives, in coins.</summary>
    public int LifeCoin { get; private set; }

    /// <summary>The price of three more moves, in coins, for players who keep the old prices.</summary>
    public int MoveCoin { get; private set; }

    public IReadOnlyList<ButterflySubworldData> Subworlds { get; private set; } = [];

    /// <summary>The player's group in the A/B test.</summary>
    public string GroupAB { get; private set; } = "A";

    /// <summary>Identifies the cached version of the configuration.</summary>
    private string CacheFileId
    {
        get;
        set
        {
            field = value;
            UPlayerPrefs.SetString(CacheFileIdKey, value);
        }
    } = UPlayerPrefs.GetString(CacheFileIdKey);

    /// <summary>A random number from 1 to 100, drawn once, by which the service chooses the player's A/B group.</summary>
    private int TestGroupNumber
    {
        get;
        set
        {
            field = value;
            UPlayerPrefs.SetInt(TestGroupNumberKey, value);
        }
    } = UPlayerPrefs.GetInt(TestGroupNumberKey);

    private static LevelData Level => Data.LevelData;

    public void Initilize()
    {
        if (TestGroupNumber == 0) TestGroupNumber = Stage.Random.Between(0, 100) + 1;
        TryReplace(DataHepler.LoadLocalAsset<ButterflyDataObject>($"{Const.ConfigBundleFolder}/{AssetName}", AssetName));
        // The last version from the service is used until a newer one arrives.
        AppFacade.Instance.GetDownloadManager?.TryLoadCached(DownloadEvent, Const.OFFICIALURL, CacheFileId, (_, text) => OnLoadSuccess(text));
        UnlockGardensIfChanged();
        LoadOnloneConfig();
    }

    /// <summary>Requests the newest configuration from the service.</summary>
    public void LoadOnloneConfig() => AppFacade.Instance.GetDownloadManager?.WebRequestGetString(DownloadEvent, Const.OFFICIALURL,
        WWWFormUtils.GetButtflyForm(TestGroupNumber), CacheFileId, (_, text) => OnLoadSuccess(text), (_, _) => UnlockGardensIfChanged());

    public void OnLoadSuccess(string text)
    {
        var response = CUtils.TryOrDefault(() => JObject.Parse(text), null);
        var data = $"{response?["data"]}";
        if (response is null || data == "")
        {
            UnlockGardensIfChanged();
            return;
        }
        var configuration = CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<ButterflyDataObject>(data), null);
        // The same address also sends other configurations, which are invalid here.
        if (!TryReplace(configuration)) return;
        var previousGroup = GroupAB;
        CacheFileId = $"{response["gid"]}";
        GroupAB = $"{response["abid"]}";
        if (GroupAB != previousGroup) BQAnalyReport.PlayerTagChange();
        UnlockGardensIfChanged();
    }

    /// <summary>
    /// Unlocks the gardens that the player has reached. Each sub-world of the main map that is passed after <see cref="UnlockLevel"/> opens one;
    /// the first garden can open earlier, at <see cref="FirstUnlockLevel"/>.
    /// </summary>
    public void CheckToUnlockSubworld()
    {
        var newestLevel = Level.CurrentAbsUnlockLevel;
        if (newestLevel <= UnlockLevel) return;
        Data.PlayerData.IsButterflyStart = true;
        var startSubWorld = GetSubWorldIndex(UnlockLevel);
        var hasFirstGardenEarly = FirstUnlockLevel < newestLevel && FirstUnlockLevel >= UnlockLevel && FirstUnlockLevel < GetLastLevel(startSubWorld);
        var passedSubWorlds = GetSubWorldIndex(newestLevel) - startSubWorld;
        // The index of the newest open garden; -1 if none is open.
        Level.ButterflyUnlockSubworld = hasFirstGardenEarly ? passedSubWorlds : passedSubWorlds - 1;
    }

    /// <summary>
    /// Returns the configuration of a garden: the entry with its number, or else the one at its position in the list. Returns null if there is no
    /// such garden.
    /// </summary>
    public ButterflySubworldData? GetSubworld(int index) => index < 0 || index >= Subworlds.Count
        ? null
        : Subworlds.FirstOrDefault(garden => garden.subworld == index + 1, Subworlds[index]);

    public ButterFlyGiftItem? GetGift(int subworld, int index) => GetSubworld(subworld)?.GiftItems?.ElementAtOrDefault(index);

    /// <summary>Replaces the whole configuration. Returns false, and changes nothing, if the new one is missing or invalid.</summary>
    private bool TryReplace(ButterflyDataObject? data)
    {
        if (data is not { IsValid: true }) return false;
        UnlockLevel = data.UnlockLevel;
        FirstUnlockLevel = data.FirstUnlockLevel;
        LifeCoin = data.LifeCoin;
        MoveCoin = data.MoveCoin;
        Subworlds = data.Gift;
        return true;
    }

    /// <summary>Unlocks gardens if the configuration has brought another unlock level.</summary>
    private void UnlockGardensIfChanged()
    {
        if (checkedUnlockLevel == UnlockLevel) return;
        checkedUnlockLevel = UnlockLevel;
        CheckToUnlockSubworld();
    }

    /// <summary>Returns the number of the last level of a sub-world of the main map, counted through all worlds.</summary>
    private static int GetLastLevel(int subWorld) => subWorld * SubWorldLevelCount + FirstSubWorldLevelCount;

    /// <summary>Returns the index of the sub-world that contains a level, counted through all worlds.</summary>
    private static int GetSubWorldIndex(int level)
    {
        if (level <= FirstSubWorldLevelCount) return 0;
        return (level - FirstSubWorldLevelCount + SubWorldLevelCount - 1) / SubWorldLevelCount;
    }
}

/// <summary>The configuration as JSON. The names of the fields are part of the format.</summary>
public sealed class ButterflyDataObject
{
    public int UnlockLevel;
    public int FirstUnlockLevel;
    public int LifeCoin;
    public int MoveCoin;
    public List<ButterflySubworldData> Gift = [];

    /// <summary>Whether the configuration can be used. There must be gardens, and a gift for every box of each garden.</summary>
    [JsonIgnore]
    public bool IsValid => LifeCoin > 0 && MoveCoin > 0 && Gift is { Count: > 0 }
        && Gift.TrueForAll(static garden => garden is { levelCount: > 0, GiftItems: { } boxes }
            && boxes.Count >= garden.levelCount / ButterflyGiftBox.LevelsPerBox);
}

/// <summary>The configuration of a garden: its number of levels, and a gift for every third of them.</summary>
public sealed class ButterflySubworldData
{
    /// <summary>The garden's number, from 1.</summary>
    public int subworld;

    public int levelCount;
    public List<ButterFlyGiftItem>? GiftItems;
}
