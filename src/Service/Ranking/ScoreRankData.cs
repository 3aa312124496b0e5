namespace Quillet.Service;

/// <summary>The paths of the endpoints for the weekly ranking. Each request needs the player's secret.</summary>
public static class RankingPaths
{
    public const string List = "/words/score/getListV2", Upload = "/uploadScore", TestUpload = Upload + "Test";
}

/// <summary>The response with the tables of the weekly ranking.</summary>
public sealed class ScoreRankData
{
    public ScoreRankDataList? data;
    public int code;
}

/// <summary>The tables of the weekly ranking, for this week and last week.</summary>
public sealed class ScoreRankDataList
{
    /// <summary>The rows of this week's and last week's ranking, ordered by points. If the player isn't among the best, their row is at the end.</summary>
    public List<GloInfoCardModel?>? gloInfoList, lastWeekgloInfoList;

    /// <summary>The current time and the start of the week, as Unix time in seconds.</summary>
    public long time, refersTime;

    /// <summary>
    /// The player's places this week and last week, counted from 1. Without points, the player is last this week, and the place of last week is 0.
    /// </summary>
    public int myRanking, lastWeekRanking;
}

/// <summary>A player's row in the weekly ranking. Only the player's own row has ids. In all other rows, <see cref="deviceId"/> is "0".</summary>
public sealed class GloInfoCardModel
{
    /// <summary>Players who haven't signed in only have a <see cref="tempName"/>, which the game has generated.</summary>
    public string fbName = "", tempName = "", score = "", deviceId = "0", fbId = "", headUrl = "";

    public int time;
    public bool line;
    public bool isComputer;

    [Newtonsoft.Json.JsonIgnore]
    public string Name => fbName != "" ? fbName : tempName;
}

/// <summary>Reports the points that the player has gained since the last upload. All values are sent as text.</summary>
public sealed class ScoreUpload
{
    public string deviceId = "", fbId = "", headUrl = "", fbName = "", tempName = "";

    /// <summary>This computer's total points at its last successful upload. A repeated upload has the same total, so the service recognises it.</summary>
    public string lastScore = "";

    /// <summary>The points that the player has gained since the last successful upload.</summary>
    public string score = "";
}
