using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>The schedule of the Halloween event, as the service sends it. The event is played on several nights.</summary>
public sealed class BAData
{
    /// <summary>How many coins it costs to refill the player's lives.</summary>
    [JsonProperty("halloweenlife")]
    public int lifePrice = 100;

    /// <summary>The level on the map that a player must have reached to take part in the Halloween event.</summary>
    public int startLevel = 99999;

    /// <summary>Groups of levels that are played one after the other. Each number is the index of a level in the event's level library.</summary>
    [JsonRequired]
    public List<int[]> levelGroup = [];

    /// <summary>The nights of the Halloween event.</summary>
    [JsonRequired]
    public List<BAInfo> baInfo = [];

    /// <summary>
    /// The contents of the gift boxes. A key is the number of a level group within the night, then "00" and the number of the box. For example,
    /// "1002" is the second box of the first group. Each list has the contents for most players first, then those for players who have spent coins
    /// that day.
    /// </summary>
    [JsonRequired]
    public Dictionary<string, List<string>> rewards = [];
}

/// <summary>A night of the Halloween event: its date, and the indices of its level groups in <see cref="BAData.levelGroup"/>.</summary>
public sealed class BAInfo
{
    [JsonRequired]
    public string time = "";
    [JsonRequired]
    public int[] levelGropuIndex = [];

    public DateTime GetTime() => DateTime.TryParse(time, CultureInfo.InvariantCulture, out var day) ? day.Date : DateTime.UnixEpoch;
}
