using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>The nights of a holiday, as the service plans them.</summary>
public sealed class BAData
{
    /// <summary>What lives of the holiday mode cost.</summary>
    public int halloweenlife = 100;
    public int startLevel = 99999;
    /// <summary>The levels of a turn, by their numbers in the mode's library.</summary>
    [JsonRequired]
    public List<int[]> levelGroup = [];
    /// <summary>One entry for each day of the activity.</summary>
    [JsonRequired]
    public List<BAInfo> baInfo = [];
    [JsonRequired]
    public Dictionary<string, List<string>> rewards = [];
}

/// <summary>A day of the activity, and which groups of levels its turns play.</summary>
public sealed class BAInfo
{
    [JsonRequired]
    public string time = "";
    [JsonRequired]
    public int[] levelGropuIndex = [];

    public DateTime GetTime() => DateTime.TryParse(time, CultureInfo.InvariantCulture, out var day) ? day.Date : DateTime.UnixEpoch;
}
