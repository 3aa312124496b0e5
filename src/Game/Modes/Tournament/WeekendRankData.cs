using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The stored state of the weekly tournament, and of the player in it. Other code reads this state only from here.
/// </summary>
public sealed class WeekendRankData : IData
{
    /// <summary>The types of tournaments. <see cref="RankType"/> and <see cref="NextRankType"/> contain one of these values.</summary>
    public const int NormalType = 0, SuperType = 1;

    /// <summary>Where the player's name comes from. <see cref="UserNameState"/> contains one of these values.</summary>
    public const int RandomName = 0, FacebookName = 1, TypedName = 2;

    // ---- the tournament ----

    public IntPrefData NextRankType { get; } = new("next_weekrank_type", NormalType);
    public IntPrefData RankType { get; } = new("weekrank_type", NormalType);
    public IntPrefData RankId { get; } = new("weekrank_id", 0);
    public BoolPrefData IsDuringRank { get; } = new("weekrank_is_start", false);

    /// <summary>When the tournament ends, by the computer's clock.</summary>
    public DatePrefData EndTime { get; } = new("weekrank_endtime", DateTime.MinValue);

    /// <summary>When the next tournament begins, by the computer's clock; <see cref="DateTime.MinValue"/> if none is announced or one is running.</summary>
    public DatePrefData BeginTime { get; } = new("weekrank_begintime", DateTime.MinValue);

    // ---- the player in the tournament ----

    /// <summary>Players compete in groups, called rooms. This is the player's room; 0 until the service has received the first stars.</summary>
    public IntPrefData RoomId { get; } = new("weekrank_room", 0);

    /// <summary>The service's id for the player in the tournament. The game only stores it and sends it back.</summary>
    public StringPrefData RoomerIndex { get; } = new("weekrank_roomer", "");

    /// <summary>The player's stars in the tournament, without those of the current level. These are in <see cref="LevelData.LevelProgressStar"/>.</summary>
    public IntPrefData Star { get; } = new("weekrank_star", 0);

    /// <summary>The latest ranking that the service has sent.</summary>
    public ObjectPrefData<List<RankPlayer>> RankList { get; } = new("weekrank_rank", []);

    /// <summary>The tournament's final ranking; null until the service has sent it.</summary>
    public ObjectPrefData<List<RankPlayer>?> FinalRankList { get; } = new("weekrank_final_rank", null);

    /// <summary>False from the start of a tournament until the player has seen its result.</summary>
    public BoolPrefData IsDone { get; } = new("weekrank_is_done", true);

    /// <summary>False from the start of a tournament until the player has received the reward.</summary>
    public BoolPrefData IsRewardClaimed { get; } = new("weekrank_is_claim", true);

    /// <summary>
    /// The player's stars and room in the previous tournament, if the service never confirmed that it had ended. If the service names this tournament again,
    /// the player continues with these stars.
    /// </summary>
    public ObjectPrefData<Standing?> PreviousStanding { get; } = new("weekrank_aside", null);

    /// <summary>Whether the service has received the player's latest stars.</summary>
    public BoolPrefData UploadDataSuccess { get; } = new("weekrank_upload_success", false);

    // ---- the player as others see them ----

    public StringPrefData UserName { get; } = new("weekrank_user_name", "");
    public IntPrefData UserNameState { get; } = new("weekrank_user_name_state", RandomName);

    /// <summary>The index of the player's avatar; -1 until one is chosen at random.</summary>
    public IntPrefData HeadIndex { get; } = new("weekrank_user_head", -1);

    // ---- tutorials ----

    /// <summary>Whether the map still has to announce the new tournament.</summary>
    public BoolPrefData ShowNewRankGuide { get; } = new("weekrank_guide_newrank", true);

    public BoolPrefData ChnageNameGuideShown { get; } = new("weekrank_guide_changename", false);
    public BoolPrefData CollectStarGuideShown { get; } = new("weekrank_guide_collect_star", false);
    public BoolPrefData WinDlgEnterGuideShown { get; } = new("weekrank_guide_windlg_enter", false);

    // ---- tests and reports ----

    /// <summary>Whether uploads of the player's stars fail on purpose, for testers.</summary>
    public BoolPrefData TestUploadNetFail { get; } = new("weekrank_test_upload_fail", false);

    // Reports about the end of the tournament that couldn't be sent yet.
    public ObjectPrefData<JObject?> WeekRankEndBqRecord { get; } = new("weekrank_end_fail_bq_record", null);
    public ObjectPrefData<JObject?> WeekRankEndFbRecord { get; } = new("weekrank_end_fail_fb_record", null);

    public void Initilize() { }

    /// <summary>Stores the player's stars and room in <see cref="PreviousStanding"/>, if there are any.</summary>
    public void SaveStanding()
    {
        var hasStanding = RoomId.Value != 0 || Star.Value != 0;
        if (hasStanding) PreviousStanding.Value = new(RankId.Value, RankType.Value, RoomId.Value, RoomerIndex.Value, Star.Value, IsRewardClaimed.Value);
    }

    public void RestoreStanding(Standing standing)
    {
        RankId.Value = standing.RankId;
        RankType.Value = standing.RankType;
        RoomId.Value = standing.RoomId;
        RoomerIndex.Value = standing.RoomerIndex;
        Star.Value = standing.Star;
        IsRewardClaimed.Value = standing.IsRewardClaimed;
    }

    public void ClearStanding()
    {
        RoomId.Value = 0;
        RoomerIndex.Value = "";
        Star.Value = 0;
        RankList.Value = [];
        FinalRankList.Value = null;
        UploadDataSuccess.Value = false;
    }
}

/// <summary>The player's stars, room and reward in a tournament. Stored as JSON, so the names must not change.</summary>
public sealed record Standing(int RankId, int RankType, int RoomId, string? RoomerIndex, int Star, bool IsRewardClaimed);
