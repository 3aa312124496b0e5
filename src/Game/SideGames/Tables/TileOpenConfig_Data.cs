using System.Globalization;

namespace Quillet.Game.SideGames;

/// <summary>From when to when, in universal time, a puzzle game is open.</summary>
public sealed class TileOpenConfig_Data : SheetRow
{
    public int Id;
    public string OpenTime = "";
    public string EndTime = "";
    public string UserType = "";
    /// <summary>1 where the map begins anew.</summary>
    public int IsNewMap;
    /// <summary>1 where a lost level leads back to the last gift.</summary>
    public int MapType;
    /// <summary>Which game.</summary>
    public int PlayMode;
    public int isWhiteList;
    /// <summary>1 where pairs finish by themselves once few are left.</summary>
    public int AutoFinish;
    /// <summary>1 where play goes on for a prop instead of coins.</summary>
    public int UseProp;

    /// <summary>Why such a table can't be used.</summary>
    public static IEnumerable<string> FindErrors(IReadOnlyList<TileOpenConfig_Data> rows) => rows
        .Where(static row => !DateTime.TryParse(row.OpenTime, CultureInfo.InvariantCulture, out var from)
            || !DateTime.TryParse(row.EndTime, CultureInfo.InvariantCulture, out var to) || from >= to || SideGame.FindByPlayMode(row.PlayMode) is null)
        .Select(static row => $"Week {row.Id} can't begin");
}
