namespace Quillet.Game;

public static partial class CUtils
{
    public static string GetFileMd5(string file) => XUtils.Md5File(file);

    /// <summary>Returns the groups of consecutive items between separators.</summary>
    /// <param name="split">Whether an item is a separator, which isn't returned.</param>
    public static List<List<T>> Split<T>(IEnumerable<T> source, Func<T, bool> split) => GroupConsecutive(source, item => !split(item));

    /// <summary>Returns the groups of consecutive items that match a condition.</summary>
    public static List<List<T>> GroupConsecutive<T>(IEnumerable<T> source, Func<T, bool> take)
    {
        var groups = new List<List<T>>();
        var isInGroup = false;
        foreach (var item in source)
        {
            var matches = take(item);
            if (matches && !isInGroup) groups.Add([]);
            if (matches) groups[^1].Add(item);
            isInGroup = matches;
        }
        return groups;
    }

    public static List<T> ToList<T>(T obj) => [obj];
    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);

    /// <summary>Returns a random index. The probability of each is proportional to its weight.</summary>
    public static int ChooseWeightedIndex(float[] probs)
    {
        var remaining = probs.Sum() * Stage.Random.NextFloat();
        for (var i = 0; i < probs.Length; i++)
        {
            if (remaining < probs[i]) return i;
            remaining -= probs[i];
        }
        return probs.Length - 1;
    }

    /// <summary>Returns true at random, with a probability such as "30%". If the text can't be read, 20% is used.</summary>
    public static bool IsChosenByPercent(string strProbality)
    {
        if (!int.TryParse(strProbality.Split('%')[0], out var percent))
        {
            KeelLog.Log.Error($"'{strProbality}' isn't a percentage; using 20%");
            percent = 20;
        }
        return Stage.Random.Between(0, 100) < percent;
    }
}
