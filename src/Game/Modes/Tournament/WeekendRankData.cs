using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>The player's part in the weekly tournament. It survives restarts, so the tournament's state is read from here alone.</summary>
public sealed class WeekendRankData : IData
{
    // The tournament. Type 1 is the large one.
    public IntPrefData NextRankType { get; } = new("next_weekrank_type", 0);
    public IntPrefData RankType { get; } = new("weekrank_type", 0);
    public IntPrefData RankId { get; } = new("weekrank_id", 0);
    public BoolPrefData IsDuringRank { get; } = new("weekrank_is_start", false);
    /// <summary>By this computer's clock.</summary>
    public DatePrefData EndTime { get; } = new("weekrank_endtime", DateTime.MinValue);
    /// <summary>When the next one begins; the first day of all while one runs.</summary>
    public DatePrefData BeginTime { get; } = new("weekrank_begintime", DateTime.MinValue);

    // The player in it
    /// <summary>0 until the service has taken the first stars.</summary>
    public IntPrefData RoomId { get; } = new("weekrank_room", 0);
    /// <summary>The player's place there. It means something to the service only.</summary>
    public StringPrefData RoomerIndex { get; } = new("weekrank_roomer", "");
    /// <summary>Those of the whole tournament. The stars of the level in play are counted in <see cref="LevelData.LevelProgressStar"/>.</summary>
    public IntPrefData Star { get; } = new("weekrank_star", 0);
    public ObjectPrefData<List<RankPlayer>> RankList { get; } = new("weekrank_rank", []);
    /// <summary>None until the service has said how it ended.</summary>
    public ObjectPrefData<List<RankPlayer>?> FinalRankList { get; } = new("weekrank_final_rank", null);
    /// <summary>False from its start until the player has closed the dialog at its end.</summary>
    public BoolPrefData IsDone { get; } = new("weekrank_is_done", true);
    /// <summary>False from its start until its reward is the player's.</summary>
    public BoolPrefData IsRewardClaimed { get; } = new("weekrank_is_claim", true);
    /// <summary>What was known of the tournament before, while the service has never said that it is over.</summary>
    public ObjectPrefData<Standing?> PreviousStanding { get; } = new("weekrank_aside", null);
    /// <summary>Whether the service took the latest stars.</summary>
    public BoolPrefData UploadDataSuccess { get; } = new("weekrank_upload_success", false);

    // How others see the player
    public StringPrefData UserName { get; } = new("weekrank_user_name", "");
    public IntPrefData UserNameState { get; } = new("weekrank_user_name_state", NameRandom);
    /// <summary>Below zero until it is drawn.</summary>
    public IntPrefData HeadIndex { get; } = new("weekrank_user_head", -1);

    // Where the name is from
    public const int NameRandom = 0, NameOfFacebook = 1, NameTyped = 2;

    // Lessons
    /// <summary>Whether the map still has to point at the way in.</summary>
    public BoolPrefData ShowNewRankGuide { get; } = new("weekrank_guide_newrank", true);
    public BoolPrefData ChnageNameGuideShown { get; } = new("weekrank_guide_changename", false);
    public BoolPrefData CollectStarGuideShown { get; } = new("weekrank_guide_collect_star", false);
    public BoolPrefData WinDlgEnterGuideShown { get; } = new("weekrank_guide_windlg_enter", false);

    /// <summary>For testers: the service seems to take no stars.</summary>
    public BoolPrefData TestUploadNetFail { get; } = new("weekrank_test_upload_fail", false);

    // Reports of its end that are still to be sent
    public ObjectPrefData<JObject?> WeekRankEndBqRecord { get; } = new("weekrank_end_fail_bq_record", null);
    public ObjectPrefData<JObject?> WeekRankEndFbRecord { get; } = new("weekrank_end_fail_fb_record", null);

    public void Initilize() { }
}

/// <summary>How the player stands in a tournament.</summary>
public sealed record Standing(int RankId, int RankType, int RoomId, string? RoomerIndex, int Star, bool IsRewardClaimed);
