namespace Quillet.Game;

public static partial class CUtils
{
    public static string Md5file(string file) => XUtils.Md5File(file);

    /// <summary>The runs between the items that separate them.</summary>
    public static List<List<T>> Split<T>(IEnumerable<T> source, Func<T, bool> split) => GetArrList(source, item => !split(item));

    /// <summary>The runs of items that are taken.</summary>
    public static List<List<T>> GetArrList<T>(IEnumerable<T> source, Func<T, bool> take)
    {
        var runs = new List<List<T>>();
        var inRun = false;
        foreach (var item in source)
        {
            var taken = take(item);
            if (taken && !inRun) runs.Add([]);
            if (taken) runs[^1].Add(item);
            inRun = taken;
        }
        return runs;
    }

    public static List<T> ToList<T>(T obj) => [obj];
    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);

    /// <summary>An index, each as likely as its weight.</summary>
    public static int ChooseRandomWithProbs(float[] probs)
    {
        var left = probs.Sum() * Stage.Random.NextFloat();
        for (var i = 0; i < probs.Length; i++)
        {
            if (left < probs[i]) return i;
            left -= probs[i];
        }
        return probs.Length - 1;
    }

    /// <summary>Whether chance says yes, as likely as the text says ("30%"); one in five if it can't be read.</summary>
    public static bool RandomPlayAds(string strProbality)
    {
        if (!int.TryParse(strProbality.Split('%')[0], out var percent))
        {
            KeelLog.Log.Error($"'{strProbality}' is no percentage");
            percent = 20;
        }
        return Stage.Random.Between(0, 100) < percent;
    }
}
