using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>The schedule of the Halloween nights, as the service sends it.</summary>
public sealed class BAData
{
    /// <summary>How many coins the player pays to refill the lives.</summary>
    [JsonProperty("halloweenlife")]
    public int lifePrice = 100;

    /// <summary>Players who have reached this level on the map can take part.</summary>
    public int startLevel = 99999;

    /// <summary>
    /// The levels of each turn. A night has several turns, and a turn has several levels. The numbers refer to the level library of the Halloween nights.
    /// </summary>
    [JsonRequired]
    public List<int[]> levelGroup = [];

    /// <summary>One entry per night.</summary>
    [JsonRequired]
    public List<BAInfo> baInfo = [];

    /// <summary>
    /// The contents of each gift box, first for most players, then for those who have spent coins that day. The key "1002" stands for turn 1,
    /// box 2.
    /// </summary>
    [JsonRequired]
    public Dictionary<string, List<string>> rewards = [];
}

/// <summary>The date of a night, and the indices of its turns in <see cref="BAData.levelGroup"/>.</summary>
public sealed class BAInfo
{
    [JsonRequired]
    public string time = "";
    [JsonRequired]
    public int[] levelGropuIndex = [];

    public DateTime GetTime() => DateTime.TryParse(time, CultureInfo.InvariantCulture, out var day) ? day.Date : DateTime.UnixEpoch;
}
