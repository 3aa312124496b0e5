using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// What a butterfly costs and brings, and from where on there are any. The game ships with it; the server may send another
/// version, which is kept for starts without a network.
/// </summary>
public sealed class ButterflyData : IData
{
    private const string Asset = Const.LocalButterflyConfigFileName, AssetEvent = "ButtflyAssetEvent";
    /// <summary>Whoever has no configuration has no butterflies.</summary>
    private const int Never = 1_000_000;
    private const int FirstLevels = Const.NUM_FIRSTLEVEL, MoreLevels = Const.NUM_LEVEL;
    private const int Percent = 100;

    private int tempTag;

    /// <summary>The level of the word game that has to be passed for the mode to start.</summary>
    public int UnlockLevel { get; private set; } = Never;
    /// <summary>The one that opens the first garden.</summary>
    public int FirstUnlockLevel { get; private set; } = Never;
    /// <summary>What three lives cost.</summary>
    public int LifeCoin { get; private set; }
    /// <summary>What three more moves cost players who keep the prices of old.</summary>
    public int MoveCoin { get; private set; }
    public IReadOnlyList<ButterflySubworldData> Subworlds { get; private set; } = [];
    /// <summary>Players are compared in groups.</summary>
    public string GroupAB { get; private set; } = "A";

    public string CacheFileId { get; private set => UPlayerPrefs.SetString("ButtflyCacheFileId", field = value); } =
        UPlayerPrefs.GetString("ButtflyCacheFileId");
    /// <summary>Drawn once, from 1 to 100.</summary>
    public int RandId { get; private set => UPlayerPrefs.SetInt("ButtflyABRand", field = value); } = UPlayerPrefs.GetInt("ButtflyABRand");

    private static LevelData Level => Data.LevelData;

    public void Initilize()
    {
        if (RandId == 0) RandId = Stage.Random.Between(0, Percent) + 1;
        SetButterflyData(DataHepler.LoadLocalAsset<ButterflyDataObject>($"{Const.ConfigBundleFolder}/{Asset}", Asset));
        // What the service said last holds until it says something else, however long that takes.
        AppFacade.Instance.GetDownloadManager?.LoadCached(AssetEvent, Const.OFFICIALURL, CacheFileId, (_, text) => OnLoadSuccess(text));
        CheckUnlockButterfly();
        LoadOnloneConfig();
    }

    /// <summary>Takes over what is there, as a whole or not at all. Answers whether it did.</summary>
    public bool SetButterflyData(ButterflyDataObject? data)
    {
        if (data is not { IsValid: true }) return false;
        (UnlockLevel, FirstUnlockLevel, LifeCoin, MoveCoin, Subworlds) = (data.UnlockLevel, data.FirstUnlockLevel, data.LifeCoin, data.MoveCoin, data.Gift);
        return true;
    }

    public void LoadOnloneConfig() => AppFacade.Instance.GetDownloadManager?.WebRequestGetString(AssetEvent, Const.OFFICIALURL,
        WWWFormUtils.GetButtflyForm(RandId), CacheFileId, (_, text) => OnLoadSuccess(text), (_, error) => OnLoadError(error));

    public void OnLoadSuccess(string text)
    {
        if (CUtils.TryOrDefault(() => JObject.Parse(text), null) is not { } answer || $"{answer["data"]}" is not { Length: > 0 } data)
        {
            OnLoadError("data error");
            return;
        }
        // Other configurations come from the same address.
        if (!SetButterflyData(CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<ButterflyDataObject>(data), null))) return;
        var group = GroupAB;
        (CacheFileId, GroupAB) = ($"{answer["gid"]}", $"{answer["abid"]}");
        if (GroupAB != group) BQAnalyReport.PlayerTagChange();
        CheckUnlockButterfly();
    }

    public void OnLoadError(string error) => CheckUnlockButterfly();

    /// <summary>Once for each new beginning of the mode.</summary>
    public void CheckUnlockButterfly()
    {
        if (tempTag == UnlockLevel) return;
        tempTag = UnlockLevel;
        CheckToUnlockSubworld();
    }

    /// <summary>Each place of the word game that is passed after the mode has started opens a garden.</summary>
    public void CheckToUnlockSubworld()
    {
        var newest = Level.CurrentAbsUnlockLevel;
        if (newest <= UnlockLevel) return;
        Data.PlayerData.IsButterflyStart = true;
        var start = PlaceOf(UnlockLevel);
        var first = FirstUnlockLevel < newest && FirstUnlockLevel >= UnlockLevel && FirstUnlockLevel < GetSubEndLevel(start);
        Level.ButterflyUnlockSubworld = PlaceOf(newest) - start - 1 + (first ? 1 : 0);
    }

    public static int GetSubEndLevel(int sub) => sub * MoreLevels + FirstLevels;

    /// <summary>By its number, wherever it stands; else the one at that place. None past the end.</summary>
    public ButterflySubworldData? GetSubworld(int index) => index < 0 || index >= Subworlds.Count
        ? null
        : Subworlds.FirstOrDefault(garden => garden.subworld == index + 1, Subworlds[index]);

    public ButterFlyGiftItem? GetGift(int subworld, int index) => GetSubworld(subworld)?.GiftItems?.ElementAtOrDefault(index);

    /// <summary>The place among those of all worlds, from 0.</summary>
    private static int PlaceOf(int level) => level <= FirstLevels ? 0 : (level - FirstLevels + MoreLevels - 1) / MoreLevels;
}

/// <summary>The configuration as it is written.</summary>
public sealed class ButterflyDataObject
{
    public int UnlockLevel;
    public int FirstUnlockLevel;
    public int LifeCoin;
    public int MoveCoin;
    public List<ButterflySubworldData> Gift = [];

    /// <summary>Without gardens the map would be empty, and a box that was earned has to be there.</summary>
    [JsonIgnore]
    public bool IsValid => LifeCoin > 0 && MoveCoin > 0 && Gift is { Count: > 0 }
        && Gift.TrueForAll(static garden => garden is { levelCount: > 0, GiftItems: { } boxes }
            && boxes.Count >= garden.levelCount / ButterflyGiftBox.LevelsPerBox);
}

/// <summary>A garden: how many levels it has, and a gift for every third.</summary>
public sealed class ButterflySubworldData
{
    /// <summary>From 1 on.</summary>
    public int subworld;
    public int levelCount;
    public List<ButterFlyGiftItem>? GiftItems;
}
