using System.Collections;

namespace Quillet.Game;

/// <summary>What the side games share: assets by path here, their text formats elsewhere.</summary>
public static partial class CommonMethod
{
    /// <summary>An asset by the path of its bundle, which ends in its own name.</summary>
    public static T? Load<T>(string pPath) where T : class
    {
        var asset = AppFacade.Instance.GetResourceManager.LoadLocalAsset<T>(pPath, pPath[(pPath.LastIndexOf('/') + 1)..]);
        if (asset is null) KeelLog.Log.Error($"Load Fail! Path : Assets/PKResources/Local/{pPath}.{Ending(typeof(T))}");
        return asset;
    }

    /// <summary>A new tree from the template at the path.</summary>
    public static Node? Instantiate(string pPath, Node? pParent)
    {
        var made = Load<Node>(pPath);
        if (made is null) KeelLog.Log.Error("Instantiate Prefab Fail! Name : " + pPath);
        else pParent?.Add(made);
        return made;
    }

    public static T? InstantiatePrefab<T>(string pPath, Node? pParent) where T : class
    {
        if (Instantiate(pPath, pParent) is not { } made) return null;
        var component = made.Get<T>();
        if (component is null) KeelLog.Log.Error("Prefab Missing Component : " + made.Name + typeof(T).FullName);
        return component;
    }

    public static Picture? GetRewardSpriteByRewardId(int rewardId) => TileRewardItemData.FindPrizeKind(rewardId)?.Icon;

    /// <summary>None when the file can't be read.</summary>
    public static string? BuildFileMd5(string filename)
    {
        try { return XUtils.Md5File(filename); }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            return null;
        }
    }

    public static string FormatMD5(byte[] data) => Convert.ToHexStringLower(data);

    /// <summary>
    /// The files in a folder and those below it that fit a pattern such as "*.txt", with slashes only. Those whose path holds
    /// one of the filters are left out, and so are an editor's notes.
    /// </summary>
    public static List<string> GetAllFileWithoutMetaInDic(string path, string searchPattern, List<string>? filters = null) =>
    [
        .. Directory.EnumerateFiles(path, searchPattern, SearchOption.AllDirectories)
            .Where(file => !file.StartsWith('.') && !file.Contains(".meta") && filters?.Exists(file.Contains) != true)
            .Select(static file => file.Replace('\\', '/')),
    ];

    public static void Shuffle<T>(List<T> list) => PluginExtension.Shuffle(list);
    public static void Swap<T>(IList<T> list, int i, int j) => (list[i], list[j]) = (list[j], list[i]);

    /// <summary>So many different numbers of the range, both ends included, in the order drawn.</summary>
    public static int[] NoRepeatRandom(int pMin, int pMax, int pTimes)
    {
        if (pTimes < 0 || pTimes > pMax - pMin + 1)
        {
            Log.Error("NoRepeatRandom: param wrong!");
            return [];
        }
        var pool = Enumerable.Range(pMin, pMax - pMin + 1).ToArray();
        for (var i = 0; i < pTimes; i++) Swap(pool, i, Stage.Random.Between(i, pool.Length));
        return pool[..pTimes];
    }

    /// <summary>The index before this one in a ring.</summary>
    public static int GetLoopIndex(int pIndex, int pLoopCount) => (pIndex + pLoopCount - 1) % pLoopCount;

    public static int Factorial(int pNumber) => pNumber < 2 ? 1 : pNumber * Factorial(pNumber - 1);

    public static void BitCopy(BitArray pBitData, BitArray pOriginBitData)
    {
        pBitData.SetAll(false);
        pBitData.Or(pOriginBitData);
    }

    public static void AddElement<TKey, TValue>(Dictionary<TKey, List<TValue>> pDictionary, TKey pKey, TValue pValue) where TKey : notnull
    {
        if (!pDictionary.TryGetValue(pKey, out var list)) pDictionary[pKey] = list = [];
        list.Add(pValue);
    }

    public static void AddValue<TKey>(Dictionary<TKey, int> pData, TKey pKey, int tValue) where TKey : notnull =>
        pData[pKey] = pData.GetValueOrDefault(pKey) + tValue;

    /// <summary>The type's default when there is none.</summary>
    public static TValue? GetValue<TKey, TValue>(Dictionary<TKey, TValue> pData, TKey pKey) where TKey : notnull =>
        pData.GetValueOrDefault(pKey);

    public static void SetValue<TKey, TValue>(Dictionary<TKey, TValue> pData, TKey pKey, TValue pValue) where TKey : notnull =>
        pData[pKey] = pValue;

    public static Dictionary<TKey, TValue> SortKeyDic<TKey, TValue>(Dictionary<TKey, TValue> pDic) where TKey : notnull =>
        pDic.OrderBy(static pair => pair.Key).ToDictionary();

    private static string Ending(Type asset) =>
        asset == typeof(Picture) ? "png" : asset == typeof(string) ? "txt" : asset == typeof(Node) ? "prefab" : "asset";
}
