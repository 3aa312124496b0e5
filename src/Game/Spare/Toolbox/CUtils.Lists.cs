namespace Quillet.Game;

// Helper methods for lists and random choices.
public static partial class CUtils
{
    public static string GetFileMd5(string file) => XUtils.Md5File(file);

    /// <summary>Splits a list into groups at its separators. Leaves out empty groups.</summary>
    /// <param name="isSeparator">Returns whether an item is a separator. Separators aren't part of any group.</param>
    public static List<List<T>> Split<T>(IEnumerable<T> source, Func<T, bool> isSeparator) => GroupConsecutive(source, item => !isSeparator(item));

    /// <summary>Returns all items that match a condition. Matching items that directly follow each other form a group.</summary>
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

    /// <summary>Returns a random index. The higher an index's weight, the more often it is chosen.</summary>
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

    /// <summary>Returns true with a probability such as "30%". If the text can't be read, the probability is 20%.</summary>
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
