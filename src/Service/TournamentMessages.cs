using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>The status code and message that all tournament responses have.</summary>
public class BaseResponse
{
    public int code;
    public string message = "";
}

public sealed class ActivityResponse : BaseResponse
{
    /// <summary>The current or latest tournament. Null if the player's level is still too low to take part.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public WeekendRank? WeekendRank;
}

/// <summary>The current or latest tournament, and when the next one starts.</summary>
public sealed class WeekendRank
{
    /// <summary>Whether the tournament is still running.</summary>
    public bool IsStart;

    public int RankId;

    /// <summary>1 for a large tournament, which has additional rewards; 0 for an ordinary one.</summary>
    public int RankType;

    /// <summary>When the tournament ends, as Unix time in seconds or milliseconds.</summary>
    public long EndDateTime;

    /// <summary>The time until the tournament ends, in seconds.</summary>
    public int CountDown;

    /// <summary>The type of the next tournament: 1 if it is a large one, 0 if it is an ordinary one.</summary>
    public int NextType;

    /// <summary>The time until the next tournament starts, in seconds.</summary>
    public long NextTime;
}

public class GetRankListResponse : BaseResponse
{
    public int RankId;
    public bool IsEnd;
    public List<RankPlayer?>? RankingList;
}

public sealed class UploadRecordResponse : GetRankListResponse
{
    public int RoomId;

    /// <summary>The number of the player's place in the room, a group of players who compete with each other.</summary>
    public string? RoomerIndex;

    /// <summary>Whether the player has already received the prize on another computer.</summary>
    public bool IsPaid;
}
