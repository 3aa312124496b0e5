namespace Quillet.Game;

/// <summary>Values that several features share while the game is open. None of them is stored.</summary>
public sealed partial class ProcessData : IData
{
    // ---- the title screen and the map ----

    /// <summary>Whether the title screen opens for the first time since the start of the game, or since a reset after a long break.</summary>
    public bool FirstLoadLoginScene;

    /// <summary>
    /// Whether the title screen continues with the gift for signing in, because the player has just chosen the saved game from another computer.
    /// </summary>
    public bool DoFbLoginDialogShowQueueFinish;

    /// <summary>Whether popups on the map have to wait, because a reward is being animated or the game explains something to the player.</summary>
    public bool Show13UserGuid;

    /// <summary>The names of popups that were already shown, joined to one text. These popups are shown only once after each start.</summary>
    public string AutoShowActivitysDialogIDs = "";

    /// <summary>Whether the map opens with the calendar, because the player has just left a daily puzzle.</summary>
    public bool IntoMapShowDailyPanel;

    /// <summary>The number of stars that the player has just won in a daily puzzle; -1 after they were shown.</summary>
    public int dailyGetStar = -1;

    /// <summary>How often the player has clicked on the Halloween button today. The first click removes the button's badge.</summary>
    public int halloweenDot;

    /// <summary>Whether the next rewarded video is offered because the player has entered wrong words.</summary>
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

    /// <summary>The activities that the server has sent; null until it has sent them.</summary>
    public ActivityData? ActivityData;

    /// <summary>Whether the schedule of the Halloween event has been loaded.</summary>
    public bool holidayConfigLoad;

    // ---- texts and numbers for the debug console ----

    /// <summary>The results of all uploads of the player's score, joined to one text.</summary>
    public string rankUploadInfo = "";

    /// <summary>The player's profile, as the service has last sent it. In JSON.</summary>
    public string tempFBInfo = "";

    /// <summary>1 if the player had no progress yet when a level was opened.</summary>
    public int LevelTemp;

    /// <summary>The amount that the player had spent before this start of the game.</summary>
    public string BuyiapCostMax_Login = "";

    // The debug console shows these values, but nothing in the game changes them.
    public bool GetActivityConfig;
    public int currentButterfly;
    public string ABLoadProgress = "OK";

    public void Initilize() => dailyGetStar = -1;
}
