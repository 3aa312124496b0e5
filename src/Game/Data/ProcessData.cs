namespace Quillet.Game;

/// <summary>State that features share until the game is closed. None of it is stored.</summary>
public sealed class ProcessData : IData
{
    // ---- the title screen and the map ----

    /// <summary>Whether the title screen hasn't been shown yet since the start, or since the game was reset after a long break.</summary>
    public bool FirstLoadLoginScene;

    /// <summary>Whether the title screen continues with the gift for signing in, after the player has chosen the save from another computer.</summary>
    public bool DoFbLoginDialogShowQueueFinish;

    /// <summary>Whether pop-ups on the map have to wait, because a reward is still being animated or a guide is open or due.</summary>
    public bool Show13UserGuid;

    /// <summary>The names of the once-per-start pop-ups that have been shown since the start, joined without a separator.</summary>
    public string AutoShowActivitysDialogIDs = "";

    /// <summary>Whether the map opens with the calendar of the daily puzzles, because the player has left such a puzzle.</summary>
    public bool IntoMapShowDailyPanel;

    /// <summary>Stars that the player has just won in a daily puzzle; -1 after they have been shown.</summary>
    public int dailyGetStar = -1;

    /// <summary>How often the player has clicked on the button of today's Halloween night. Above 0, the button has no badge.</summary>
    public int halloweenDot;

    /// <summary>Whether the next rewarded video was offered because of wrong words.</summary>
    public bool tvWrong3Guid;

    /// <summary>Set when the player goes to the map to see the first garden. Nothing reads it.</summary>
    public bool PlayerSceneToMapButterflyGuide;

    // ---- what the server has sent ----

    /// <summary>Whether the latest request for the server's main configuration was successful.</summary>
    public bool GetMainConfig;

    /// <summary>Whether the player's segment has been determined since the start.</summary>
    public bool PlayerHasTag;

    /// <summary>Whether the server's time is known. Activities need it.</summary>
    public bool TimeServerReachAble;

    /// <summary>The activities that the server has sent; null until then.</summary>
    public ActivityData? ActivityData;

    /// <summary>Whether the schedule of the Halloween nights has been loaded.</summary>
    public bool holidayConfigLoad;

    // ---- texts and numbers for the debug console ----

    /// <summary>The results of all uploads of the score, one after the other.</summary>
    public string rankUploadInfo = "";

    /// <summary>1 if the player had no progress yet when a level was opened.</summary>
    public int LevelTemp;

    /// <summary>What the player had paid at the start of the game.</summary>
    public string BuyiapCostMax_Login = "";

    // Nothing sets these, so the console always shows the same.
    public bool GetActivityConfig;
    public int currentButterfly;
    public string ABLoadProgress = "OK";
    public string tempFBInfo = "";

    public void Initilize() => dailyGetStar = -1;
}
