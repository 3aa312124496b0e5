/*
 * Translates enum members, numbers and flags into the fixed texts that the reports use, and hands
 * them to Send. Nothing is remembered between calls here, so a repeated call leads to another
 * Send. The reports about playing and winning the daily puzzle also read the current time from
 * Stage.Clock.
 */
namespace Quillet.Game;

// Reports about activities, quests and the daily puzzle.
public sealed partial class ReportDataManager
{
    public static void PlayerJoinActivity(string id) => Send("playerJoinActivity", id);
    /// <summary>
    /// An activity without a case is still reported, with an empty text as its value.
    /// </summary>
    public static void PlayerClickPlay(ActivityEnum activity) => Send("Activity_gameplay_played", activity switch
    {
        ActivityEnum.Combo => "Combo_Played",
        ActivityEnum.Coin => "Coin_Played",
        ActivityEnum.Level => "Levels_Played",
        _ => "",
    });
    /// <summary>
    /// Gardens have no case in PlayerClickPlay, so this method uses the same report name with its
    /// own value.
    /// </summary>
    public static void PlayerClickGardens() => Send("Activity_gameplay_played", "butterFly_Played");
    public static void PlayerClickWindow(int type) => Send("Map_Activity_buttun", type == 0 ? "Events_buttun" : "Quests_buttun");

    /// <param name="activity">The name of the activity: "Levels", "Coins" or "Combos".</param>
    public static void PlayerFinishActivity(string activity, string step) => Send("PlayerFinishActivity_{0}", activity, step);

    /// <param name="type">The activity: the number of an <see cref="ActivityEnum"/>, or 3 for gardens.</param>
    public static void PlayerClickDesDialogGo(int type) => Send("Activity_Map_GO", type switch
    {
        0 => "Combo_Map_GO",
        1 => "Coin_Map_GO",
        2 => "Levels_Map_GO",
        3 => "Butterfly_Map_GO",
        _ => "",
    });

    public static void PlayerClaimQuest(string id) => Send("PlayerFinishQuests", id);
    /// <summary>
    /// The day is the English name of the enum member, such as "Monday", whatever the player's
    /// culture.
    /// </summary>
    public static void PlayerPlayDaily() => Send("playchallenge", $"{Stage.Clock.Now.DayOfWeek}");
    public static void PlayerDailywin(int stars) => Send("challengewin", Stage.Clock.Now.ToString("t", Stage.PlayerCulture), stars);

    /// <summary>
    /// Difficulty and id are joined into one value: a hard quest with the id "7" gives "hard7".
    /// </summary>
    public static void PlayerClaimDailyQuest(bool isHard, string id) => Send("PlayerFinishDailyQuests1", (isHard ? "hard" : "easy") + id);
}
