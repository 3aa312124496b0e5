namespace Quillet.Service;

/// <summary>Where the game asks about the ranking of the week. Both need the player's secret.</summary>
public static class RankingPaths
{
    public const string List = "/words/score/getListV2", Upload = "/uploadScore", TestUpload = Upload + "Test";
}

/// <summary>The ranking of the week, as the game reads it.</summary>
public sealed class ScoreRankData
{
    public ScoreRankDataList? data;
    public int code;
}

/// <summary>Times are in seconds since 1970.</summary>
public sealed class ScoreRankDataList
{
    /// <summary>The best first. Who asks comes last where they don't stand among them.</summary>
    public List<GloInfoCardModel?>? gloInfoList, lastWeekgloInfoList;
    /// <summary>What time it is for the service, and when the week has begun.</summary>
    public long time, refersTime;
    /// <summary>The places of who asks, from 1 on; 0 for none.</summary>
    public int myRanking, lastWeekRanking;
}

/// <summary>A player in the ranking. Only who asks has ids there; the device of all others is "0".</summary>
public sealed class GloInfoCardModel
{
    public string fbName = "", tempName = "", score = "", deviceId = "0", fbId = "", headUrl = "";
    public int time;
    public bool line;
    /// <summary>Whether the service has made this player up.</summary>
    public bool isComputer;

    [Newtonsoft.Json.JsonIgnore]
    public string Name => fbName != "" ? fbName : tempName;
}

/// <summary>What a game tells the ranking. All of it is text.</summary>
public sealed class ScoreUpload
{
    public string deviceId = "", fbId = "", headUrl = "", fbName = "", tempName = "";
    /// <summary>The sum of points that was told last. The same one again means that the answer was lost.</summary>
    public string lastScore = "";
    /// <summary>What was gained since then.</summary>
    public string score = "";
}
