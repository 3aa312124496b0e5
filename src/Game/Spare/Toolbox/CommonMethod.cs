using System.Collections;

namespace Quillet.Game;

// Helper methods for files, templates, lists and numbers.
public static partial class CommonMethod
{
    /// <summary>Creates a node from a template, and adds it to the parent. Returns null if the template doesn't exist.</summary>
    public static Node? Instantiate(string path, Node? parent)
    {
        var node = Load<Node>(path);
        if (node is null) KeelLog.Log.Error("Instantiate Prefab Fail! Name : " + path);
        else parent?.Add(node);
        return node;
    }

    /// <summary>
    /// Creates a node from a template, and returns the node's component of type <typeparamref name="T"/>. See <see cref="Instantiate"/>.
    /// </summary>
    public static T? InstantiatePrefab<T>(string path, Node? parent) where T : class
    {
        if (Instantiate(path, parent) is not { } node) return null;
        var component = node.Get<T>();
        if (component is null) KeelLog.Log.Error("Prefab Missing Component : " + node.Name + typeof(T).FullName);
        return component;
    }

    public static Picture? FindRewardPicture(int rewardId) => TileRewardItemData.FindPrizeKind(rewardId)?.Icon;

    /// <summary>Returns the MD5 hash of a file, or null if the file can't be read.</summary>
    public static string? FindFileMd5(string filename)
    {
        try { return XUtils.Md5File(filename); }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            return null;
        }
    }

    /// <summary>Returns the paths of all files in a folder and its subfolders, with forward slashes. Leaves out ".meta" files.</summary>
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

    /// <summary>Returns random numbers that are all different, from <paramref name="min"/> to <paramref name="max"/> (included).</summary>
    /// <param name="count">How many numbers are returned.</param>
    public static int[] GetDistinctRandomNumbers(int min, int max, int count)
    {
        if (count < 0 || count > max - min + 1)
        {
            Log.Error("NoRepeatRandom: param wrong!");
            return [];
        }
        var pool = Enumerable.Range(min, max - min + 1).ToArray();
        for (var i = 0; i < count; i++) Swap(pool, i, Stage.Random.Between(i, pool.Length));
        return pool[..count];
    }

    /// <summary>Returns the index before the current one. Continues at the end of the list if the current index is 0.</summary>
    public static int GetPreviousIndex(int index, int count) => (index + count - 1) % count;

    public static int Factorial(int number) => number < 2 ? 1 : number * Factorial(number - 1);

    public static void CopyBits(BitArray target, BitArray source)
    {
        target.SetAll(false);
        target.Or(source);
    }

    public static void AddElement<TKey, TValue>(Dictionary<TKey, List<TValue>> lists, TKey key, TValue value) where TKey : notnull
    {
        if (!lists.TryGetValue(key, out var list))
        {
            list = [];
            lists[key] = list;
        }
        list.Add(value);
    }

    public static void AddValue<TKey>(Dictionary<TKey, int> totals, TKey key, int amount) where TKey : notnull =>
        totals[key] = totals.GetValueOrDefault(key) + amount;

    /// <summary>Returns the value for a key. If the key doesn't exist, returns the default value of the type, such as null or 0.</summary>
    public static TValue? GetValue<TKey, TValue>(Dictionary<TKey, TValue> dictionary, TKey key) where TKey : notnull =>
        dictionary.GetValueOrDefault(key);

    public static void SetValue<TKey, TValue>(Dictionary<TKey, TValue> dictionary, TKey key, TValue value) where TKey : notnull =>
        dictionary[key] = value;

    public static Dictionary<TKey, TValue> SortByKey<TKey, TValue>(Dictionary<TKey, TValue> dictionary) where TKey : notnull =>
        dictionary.OrderBy(static pair => pair.Key).ToDictionary();
}
