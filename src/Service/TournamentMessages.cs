using Newtonsoft.Json;

namespace Quillet.Service;

// What the service answers about a tournament, as the game reads it.

public class BaseResponse
{
    public int code;
    public string message = "";
}

public sealed class ActivityResponse : BaseResponse
{
    /// <summary>None for players who aren't invited yet.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public WeekendRank? WeekendRank;
}

/// <summary>The tournament as the server knows it.</summary>
public sealed class WeekendRank
{
    public bool IsStart;
    public int RankId;
    public int RankType;
    /// <summary>A stamp in seconds or in milliseconds.</summary>
    public long EndDateTime;
    /// <summary>Seconds to its end.</summary>
    public int CountDown;
    public int NextType;
    /// <summary>Seconds to the next start.</summary>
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
    public string? RoomerIndex;
    /// <summary>Whether another computer of the player has heard of the end before this one, and has the prize.</summary>
    public bool IsPaid;
}
