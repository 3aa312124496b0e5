using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

/// <summary>A row in the schedule of the puzzle games. It says when a game opens and closes, in UTC.</summary>
public sealed class TileOpenConfig_Data : SheetRow
{
    public int Id;
    public string OpenTime = "";
    public string EndTime = "";
    public string UserType = "";

    /// <summary>1 if the player starts again at the first level of the map, otherwise 0.</summary>
    public int IsNewMap;

    /// <summary>1 if the player has to go back to the level with the last gift after a loss, otherwise 0.</summary>
    public int MapType;

    /// <summary>The number of the puzzle game that is open. See <see cref="SideGame.PlayMode"/>.</summary>
    public int PlayMode;

    public int isWhiteList;

    /// <summary>1 if the player wins a game of pairs when only a few tiles are left and no pair can be taken, otherwise 0.</summary>
    public int AutoFinish;

    /// <summary>1 if the player continues a lost level with a helper, such as undo. 0 if they pay coins.</summary>
    public int UseProp;

    [JsonIgnore]
    public bool ResetsMap => IsNewMap == 1;

    [JsonIgnore]
    public bool SendsBackAfterLoss => MapType == 1;

    /// <summary>Returns a message for each error in the schedule.</summary>
    public static IEnumerable<string> FindErrors(IReadOnlyList<TileOpenConfig_Data> rows) => rows
        .Where(static row => !HasValidTimes(row) || SideGame.FindByPlayMode(row.PlayMode) is null)
        .Select(static row => $"Week {row.Id} has invalid times or an unknown game");

    private static bool HasValidTimes(TileOpenConfig_Data row) =>
        DateTime.TryParse(row.OpenTime, CultureInfo.InvariantCulture, out var openTime)
            && DateTime.TryParse(row.EndTime, CultureInfo.InvariantCulture, out var endTime)
            && openTime < endTime;
}
