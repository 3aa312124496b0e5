namespace Quillet.Service;

/// <summary>The endpoints of the weekly ranking. All of them need the player's secret.</summary>
public static class RankingPaths
{
    public const string List = "/words/score/getListV2", Upload = "/uploadScore", TestUpload = Upload + "Test";
}

/// <summary>The response with the tables of the ranking.</summary>
public sealed class ScoreRankData
{
    public ScoreRankDataList? data;
    public int code;
}

/// <summary>The tables of this week and the last one.</summary>
public sealed class ScoreRankDataList
{
    /// <summary>Ordered by points. The player's own row is at the end if they are too far down for the table.</summary>
    public List<GloInfoCardModel?>? gloInfoList, lastWeekgloInfoList;

    /// <summary>The service's current time and the start of the week, as Unix time in seconds.</summary>
    public long time, refersTime;

    /// <summary>The player's places in the two tables, counted from 1; 0 if the player isn't ranked.</summary>
    public int myRanking, lastWeekRanking;
}

/// <summary>A row of the ranking. The ids are only set in the player's own row; elsewhere <see cref="deviceId"/> is "0".</summary>
public sealed class GloInfoCardModel
{
    /// <summary>Players who haven't signed in only have <see cref="tempName"/>, which the game has generated.</summary>
    public string fbName = "", tempName = "", score = "", deviceId = "0", fbId = "", headUrl = "";

    public int time;
    public bool line;
    public bool isComputer;

    [Newtonsoft.Json.JsonIgnore]
    public string Name => fbName != "" ? fbName : tempName;
}

/// <summary>The points that a player has gained since the last upload. All values are sent as text.</summary>
public sealed class ScoreUpload
{
    public string deviceId = "", fbId = "", headUrl = "", fbName = "", tempName = "";

    /// <summary>The total points at the last successful upload. If an earlier request had the same total, the response to that request was lost.</summary>
    public string lastScore = "";

    /// <summary>The points gained since the last successful upload.</summary>
    public string score = "";
}
