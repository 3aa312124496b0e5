namespace Quillet.Game;

// Helpers for rewards in text form. For example, "0:100,1:2" stands for a hundred coins and two hints.
public static partial class CUtils
{
    /// <summary>
    /// Parses rewards such as "0:100,1:2" into the amount of each prize, by its id (see <see cref="Prize.FindById"/>). If one part of the text is
    /// invalid, this part and all later ones are left out.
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

    /// <summary>Gives the player the prize with this id. If there is no such prize, only a report is sent.</summary>
    public static void GivePrize(int id, int count, PropStatisticsData.RewardLocation location)
    {
        // "Prize … count: …"
        KeelLog.Log.Info("奖励道具" + id + "数量:" + count);
        if (Prize.FindById(id, count) is { } prize) Prize.Give(location, prize);
        else Prize.Give(location);
    }
}
