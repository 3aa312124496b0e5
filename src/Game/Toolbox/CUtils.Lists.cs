namespace Quillet.Game;

// Helpers of the word game for lists and random choices.
public static partial class CUtils
{
    public static string GetFileMd5(string file) => XUtils.Md5File(file);

    /// <summary>Splits a list at its separators. Empty groups are left out.</summary>
    /// <param name="isSeparator">Whether an item is a separator. Separators aren't returned.</param>
    public static List<List<T>> Split<T>(IEnumerable<T> source, Func<T, bool> isSeparator) => GroupConsecutive(source, item => !isSeparator(item));

    /// <summary>Returns the items that match a condition. Items that follow each other directly are in one group.</summary>
    public static List<List<T>> GroupConsecutive<T>(IEnumerable<T> source, Func<T, bool> isIncluded)
    {
        var groups = new List<List<T>>();
        var isInGroup = false;
        foreach (var item in source)
        {
            var matches = isIncluded(item);
            if (matches && !isInGroup) groups.Add([]);
            if (matches) groups[^1].Add(item);
            isInGroup = matches;
        }
        return groups;
    }

    public static List<T> ToList<T>(T item) => [item];
    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);

    /// <summary>Returns a random index. An index with twice the weight is chosen twice as often.</summary>
    public static int ChooseWeightedIndex(float[] weights)
    {
        var remaining = weights.Sum() * Stage.Random.NextFloat();
        for (var i = 0; i < weights.Length; i++)
        {
            if (remaining < weights[i]) return i;
            remaining -= weights[i];
        }
        return weights.Length - 1;
    }

    /// <summary>Returns true at random, with a probability such as "30%". If the text can't be read, 20% is used.</summary>
    public static bool IsChosenByPercent(string percentage)
    {
        if (!int.TryParse(percentage.Split('%')[0], out var percent))
        {
            KeelLog.Log.Error($"'{percentage}' isn't a percentage; using 20%");
            percent = 20;
        }
        return Stage.Random.Between(0, 100) < percent;
    }
}
