using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The configuration of the gardens, which are groups of levels with butterflies. It contains unlock levels, prices and gifts. A default ships with the
/// game. The service can send another version, which is cached.
/// </summary>
public sealed class ButterflyData : IData
{
    private const string AssetName = Const.LocalButterflyConfigFileName;

    private const string CacheFileIdKey = "ButtflyCacheFileId", TestGroupNumberKey = "ButtflyABRand";

    /// <summary>The name under which the download manager requests and caches this configuration.</summary>
    private const string DownloadEvent = "ButtflyAssetEvent";

    /// <summary>No player reaches this level. It keeps the gardens locked until a configuration has been loaded.</summary>
    private const int UnreachableLevel = 1_000_000;

    /// <summary>The value that <see cref="UnlockLevel"/> had when gardens were last unlocked.</summary>
    private int checkedUnlockLevel;

    /// <summary>All gardens are locked until the player has passed this classic level. After it, each finished sub-world of the main map unlocks one.</summary>
    public int UnlockLevel { get; private set; } = UnreachableLevel;

    /// <summary>The classic level that can unlock the first garden early, before the player has finished a sub-world.</summary>
    public int FirstUnlockLevel { get; private set; } = UnreachableLevel;

    /// <summary>The price of three lives, in coins.</summary>
    public int LifeCoin { get; private set; }

    /// <summary>The price of three more moves, in coins, for players who still have the old prices.</summary>
    public int MoveCoin { get; private set; }

    public IReadOnlyList<ButterflySubworldData> Gardens { get; private set; } = [];

    /// <summary>The player's group in an A/B test of the gardens' configuration.</summary>
    public string GroupAB { get; private set; } = "A";

    /// <summary>The version of the cached configuration.</summary>
    private string CacheFileId
    {
        get;
        set
        {
            field = value;
            UPlayerPrefs.SetString(CacheFileIdKey, value);
        }
    } = UPlayerPrefs.GetString(CacheFileIdKey);

    /// <summary>A random number from 1 to 100 that each player keeps. The service uses it to choose the player's A/B test group.</summary>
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
        // Uses the cached configuration until the service sends a newer one.
        AppFacade.Instance.GetDownloadManager?.TryLoadCached(DownloadEvent, Const.OFFICIALURL, CacheFileId, (_, text) => OnLoadSuccess(text));
        UnlockGardensIfChanged();
        LoadOnloneConfig();
    }

    /// <summary>Requests the newest configuration from the service.</summary>
    public void LoadOnloneConfig() => AppFacade.Instance.GetDownloadManager?.WebRequestGetString(
        DownloadEvent, Const.OFFICIALURL, WWWFormUtils.GetButtflyForm(TestGroupNumber), CacheFileId,
        (_, text) => OnLoadSuccess(text), (_, _) => UnlockGardensIfChanged());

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
        // The same address also sends the configurations of other features. These are invalid here and are ignored.
        if (!TryReplace(configuration)) return;
        var previousGroup = GroupAB;
        CacheFileId = $"{response["gid"]}";
        GroupAB = $"{response["abid"]}";
        if (GroupAB != previousGroup) BQAnalyReport.PlayerTagChange();
        UnlockGardensIfChanged();
    }

    /// <summary>
    /// Unlocks the gardens that the player has reached. After <see cref="UnlockLevel"/>, each finished sub-world of the main map unlocks one. The first
    /// garden can open earlier, at <see cref="FirstUnlockLevel"/>.
    /// </summary>
    public void CheckToUnlockSubworld()
    {
        var newestLevel = Level.CurrentAbsUnlockLevel;
        if (newestLevel <= UnlockLevel) return;
        Data.PlayerData.IsButterflyStart = true;
        Level.ButterflyUnlockSubworld = GardenUnlocking.FindNewestGarden(newestLevel, UnlockLevel, FirstUnlockLevel);
    }

    /// <summary>
    /// Returns the configuration of a garden; null if there is no such garden. If no entry has the garden's number, the entry at its position in the list is
    /// used.
    /// </summary>
    public ButterflySubworldData? GetSubworld(int index) => index < 0 || index >= Gardens.Count
        ? null
        : Gardens.FirstOrDefault(garden => garden.subworld == index + 1, Gardens[index]);

    public ButterFlyGiftItem? GetGift(int garden, int index) => GetSubworld(garden)?.GiftItems?.ElementAtOrDefault(index);

    /// <summary>Replaces the whole configuration. If the new one is missing or invalid, keeps the old one and returns false.</summary>
    private bool TryReplace(ButterflyDataObject? data)
    {
        if (data is not { IsValid: true }) return false;
        UnlockLevel = data.UnlockLevel;
        FirstUnlockLevel = data.FirstUnlockLevel;
        LifeCoin = data.LifeCoin;
        MoveCoin = data.MoveCoin;
        Gardens = data.Gift;
        return true;
    }

    /// <summary>Unlocks gardens if a new configuration has changed the level that unlocks them.</summary>
    private void UnlockGardensIfChanged()
    {
        if (checkedUnlockLevel == UnlockLevel) return;
        checkedUnlockLevel = UnlockLevel;
        CheckToUnlockSubworld();
    }
}
