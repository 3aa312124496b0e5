namespace Quillet.Game;

public static partial class CUtils
{
    /// <summary>
    /// Reads rewards such as "0:100,1:2" and returns the count of each by its id; see <see cref="Prize.FindById"/>. If an item can't be read, it and all
    /// later ones are left out.
    /// </summary>
    public static Dictionary<int, int> GetRewardDictionary(string? reward)
    {
        var rewards = new Dictionary<int, int>();
        try
        {
            foreach (var item in reward!.Split(','))
            {
                if (item.Length <= 2) continue;
                var parts = item.Split(':');
                rewards.Add(int.Parse(parts[0]), int.Parse(parts[1]));
            }
        }
        catch (Exception) { ReportDataManager.AnlyTag("GetRewardDictionaryError"); }
        return rewards;
    }

    /// <summary>Gives the player a prize by its id.</summary>
    public static void GivePrize(int id, int count, PropStatisticsData.RewardLocation location)
    {
        KeelLog.Log.Info($"Giving the prize {id}, count {count}");
        if (Prize.FindById(id, count) is { } prize) Prize.Give(location, prize);
        else Prize.Give(location);
    }
}
