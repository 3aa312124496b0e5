using Quillet.Service;

namespace Quillet.Game;

// Helper methods for rows of the ranking and for the log.
public sealed partial class WeekendRankManager
{
    /// <summary>Copies a player's id, name, picture and stars to another row, and returns that row. Its rank and its rewards stay as they are.</summary>
    public RankPlayer UpdatePlayer(RankPlayer target, RankPlayer source)
    {
        target.DeviceID = source.DeviceID;
        target.UserName = source.UserName;
        target.HeadIndex = source.HeadIndex;
        target.HeadUrl = source.HeadUrl;
        target.Star = source.Star;
        return target;
    }

    public void logError(string text) => KeelLog.Log.Error("##WeekRank## " + text);
}
