namespace Quillet.Game;

public static partial class CUtils
{
    /// <summary>Reads "0:100,1:2" into counts by number. From the first piece on that can't be read, the rest is left out.</summary>
    public static Dictionary<int, int> GetRewardDictionary(string? reward)
    {
        var rewards = new Dictionary<int, int>();
        try
        {
            foreach (var piece in reward!.Split(','))
            {
                if (piece.Length <= 2) continue;
                var parts = piece.Split(':');
                rewards.Add(int.Parse(parts[0]), int.Parse(parts[1]));
            }
        }
        catch (Exception) { ReportDataManager.AnlyTag("GetRewardDictionaryError"); }
        return rewards;
    }

    /// <summary>Gives one prize by its number.</summary>
    public static void ActivitysRewardGifts(int id, int numbs, PropStatisticsData.RewardLocation location)
    {
        KeelLog.Log.Info("奖励道具" + id + "数量:" + numbs);
        if (Prize.FindById(id, numbs) is { } prize) Prize.Give(location, prize);
        else Prize.Give(location);
    }
}
