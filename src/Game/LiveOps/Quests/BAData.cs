namespace Quillet.Game;

/// <summary>The holiday activity's configuration.</summary>
public sealed class BAData
{
    /// <summary>What lives of the holiday mode cost.</summary>
    public int halloweenlife = 100;
    public int startLevel = 99999;
    /// <summary>The levels of a turn, by their numbers in the mode's library.</summary>
    public List<int[]> levelGroup = [];
    /// <summary>One entry for each day of the activity.</summary>
    public List<BAInfo> baInfo = [];
    public Dictionary<string, List<string>> rewards = [];
}

/// <summary>A day of the activity, and which groups of levels its turns play.</summary>
public sealed class BAInfo
{
    public string time = "";
    public int[] levelGropuIndex = [];

    public DateTime GetTime() => CUtils.ConvertTime(time, DateTime.UnixEpoch).Date;
}
