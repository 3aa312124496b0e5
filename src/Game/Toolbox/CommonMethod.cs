using System.Collections;

namespace Quillet.Game;

/// <summary>Helpers for the puzzle games: assets, lists and numbers here, text formats in the other file.</summary>
public static partial class CommonMethod
{
    /// <summary>Loads an asset. Logs an error and returns null if it doesn't exist.</summary>
    /// <param name="pPath">The path of the bundle. Its last part is also the asset's name.</param>
    public static T? Load<T>(string pPath) where T : class
    {
        var asset = AppFacade.Instance.GetResourceManager.LoadLocalAsset<T>(pPath, pPath[(pPath.LastIndexOf('/') + 1)..]);
        if (asset is null) KeelLog.Log.Error($"Load Fail! Path : Assets/PKResources/Local/{pPath}.{GetExtension(typeof(T))}");
        return asset;
    }

    /// <summary>Creates a node from the template at the path and adds it to the parent.</summary>
    public static Node? Instantiate(string pPath, Node? pParent)
    {
        var node = Load<Node>(pPath);
        if (node is null) KeelLog.Log.Error("Instantiate Prefab Fail! Name : " + pPath);
        else pParent?.Add(node);
        return node;
    }

    /// <summary>Creates a node like <see cref="Instantiate"/> and returns its component of type <typeparamref name="T"/>.</summary>
    public static T? InstantiatePrefab<T>(string pPath, Node? pParent) where T : class
    {
        if (Instantiate(pPath, pParent) is not { } node) return null;
        var component = node.Get<T>();
        if (component is null) KeelLog.Log.Error("Prefab Missing Component : " + node.Name + typeof(T).FullName);
        return component;
    }

    public static Picture? FindRewardPicture(int rewardId) => TileRewardItemData.FindPrizeKind(rewardId)?.Icon;

    /// <summary>Returns null if the file can't be read.</summary>
    public static string? FindFileMd5(string filename)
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
    /// Returns the paths of all files in a folder and its subfolders, with forward slashes. The editor's ".meta" files are left out.
    /// </summary>
    /// <param name="searchPattern">The files' names, such as "*.txt".</param>
    /// <param name="filters">Files whose path contains one of these texts are left out too.</param>
    public static List<string> GetAssetFiles(string path, string searchPattern, List<string>? filters = null) =>
    [
        .. Directory.EnumerateFiles(path, searchPattern, SearchOption.AllDirectories)
            .Where(file => !file.StartsWith('.') && !file.Contains(".meta") && filters?.Exists(file.Contains) != true)
            .Select(static file => file.Replace('\\', '/')),

    ];

    public static void Shuffle<T>(List<T> list) => PluginExtension.Shuffle(list);
    public static void Swap<T>(IList<T> list, int i, int j) => (list[i], list[j]) = (list[j], list[i]);

    /// <summary>Returns different random numbers from <paramref name="pMin"/> to <paramref name="pMax"/>, both included.</summary>
    /// <param name="pTimes">How many numbers are returned.</param>
    public static int[] GetDistinctRandomNumbers(int pMin, int pMax, int pTimes)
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

    /// <summary>Returns the previous index. The last index comes before 0.</summary>
    public static int GetPreviousIndex(int pIndex, int pLoopCount) => (pIndex + pLoopCount - 1) % pLoopCount;

    public static int Factorial(int pNumber) => pNumber < 2 ? 1 : pNumber * Factorial(pNumber - 1);

    public static void CopyBits(BitArray pBitData, BitArray pOriginBitData)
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

    /// <summary>Returns the type's default if the key doesn't exist.</summary>
    public static TValue? GetValue<TKey, TValue>(Dictionary<TKey, TValue> pData, TKey pKey) where TKey : notnull =>
        pData.GetValueOrDefault(pKey);

    public static void SetValue<TKey, TValue>(Dictionary<TKey, TValue> pData, TKey pKey, TValue pValue) where TKey : notnull =>
        pData[pKey] = pValue;

    public static Dictionary<TKey, TValue> SortByKey<TKey, TValue>(Dictionary<TKey, TValue> pDic) where TKey : notnull =>
        pDic.OrderBy(static pair => pair.Key).ToDictionary();

    private static string GetExtension(Type assetType)
    {
        if (assetType == typeof(Picture)) return "png";
        if (assetType == typeof(string)) return "txt";
        return assetType == typeof(Node) ? "prefab" : "asset";
    }
}
