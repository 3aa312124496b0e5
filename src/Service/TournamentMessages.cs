using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>What all responses about tournaments begin with.</summary>
public class BaseResponse
{
    public int code;
    public string message = "";
}

public sealed class ActivityResponse : BaseResponse
{
    /// <summary>Null if the player's level is still too low for tournaments.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public WeekendRank? WeekendRank;
}

/// <summary>The current or latest tournament, and when the next one starts.</summary>
public sealed class WeekendRank
{
    /// <summary>Whether the tournament is still running.</summary>
    public bool IsStart;

    public int RankId;

    /// <summary>1 for a large tournament, which has additional rewards; otherwise 0.</summary>
    public int RankType;

    /// <summary>When the tournament ends, as Unix time in seconds or milliseconds.</summary>
    public long EndDateTime;

    /// <summary>The seconds until the tournament ends.</summary>
    public int CountDown;

    /// <summary>The <see cref="RankType"/> of the next tournament.</summary>
    public int NextType;

    /// <summary>The seconds until the next tournament starts.</summary>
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

    /// <summary>The number of the player's seat in the room.</summary>
    public string? RoomerIndex;

    /// <summary>Whether another computer of the player has already received the prize.</summary>
    public bool IsPaid;
}
