namespace Quillet.Game;

/// <summary>The holiday activity's configuration.</summary>
public sealed class BAData
{
    /// <summary>Lives of the holiday mode.</summary>
    public int halloweenlife = 100;
    public int startLevel = 99999;
    public List<int[]> levelGroup = [];
    /// <summary>One entry for each day of the activity.</summary>
    public List<BAInfo> baInfo = [];
    public Dictionary<string, List<string>> rewards = [];
}

public sealed class BAInfo
{
    public string time = "";
    public int[] levelGropuIndex = [];

    public DateTime GetTime() => CUtils.ConvertTime(time, DateTime.UnixEpoch);
}
