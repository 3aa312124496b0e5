using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

/// <summary>A row in the schedule of the puzzle games: usually a week in which one of them is open. Times are in universal time.</summary>
public sealed class TileOpenConfig_Data : SheetRow
{
    public int Id;
    public string OpenTime = "";
    public string EndTime = "";
    public string UserType = "";

    /// <summary>1 if the player's progress on the map is reset.</summary>
    public int IsNewMap;

    /// <summary>1 if a lost level sends the player back to the last gift.</summary>
    public int MapType;

    /// <summary>The <see cref="SideGame.PlayMode"/> of the game.</summary>
    public int PlayMode;

    public int isWhiteList;

    /// <summary>1 if a game of pairs counts as won when only a few tiles are left and none of them can be taken.</summary>
    public int AutoFinish;

    /// <summary>1 if players pay with a helper such as undo, instead of coins, to go on after a loss.</summary>
    public int UseProp;

    [JsonIgnore]
    public bool ResetsMap => IsNewMap == 1;

    [JsonIgnore]
    public bool SendsBackAfterLoss => MapType == 1;

    /// <summary>Returns what makes the schedule unusable.</summary>
    public static IEnumerable<string> FindErrors(IReadOnlyList<TileOpenConfig_Data> rows) => rows
        .Where(static row => !HasValidTimes(row) || SideGame.FindByPlayMode(row.PlayMode) is null)
        .Select(static row => $"Week {row.Id} has invalid times or an unknown game");

    private static bool HasValidTimes(TileOpenConfig_Data row) =>
        DateTime.TryParse(row.OpenTime, CultureInfo.InvariantCulture, out var openTime)
            && DateTime.TryParse(row.EndTime, CultureInfo.InvariantCulture, out var endTime)
            && openTime < endTime;
}
