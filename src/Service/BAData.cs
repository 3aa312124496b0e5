using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>The schedule of the Halloween nights, as the service sends it.</summary>
public sealed class BAData
{
    /// <summary>The price of more lives, in coins.</summary>
    public int halloweenlife = 100;

    public int startLevel = 99999;

    /// <summary>
    /// Each group lists the levels that are played in one turn. A level is given by its number in the level library of the Halloween nights.
    /// </summary>
    [JsonRequired]
    public List<int[]> levelGroup = [];

    /// <summary>One entry per night.</summary>
    [JsonRequired]
    public List<BAInfo> baInfo = [];

    /// <summary>
    /// The contents of the gift boxes, followed by those for players who have spent coins that day. A key is the number of the turn, "00"
    /// and the number of the box, such as "1002".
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
