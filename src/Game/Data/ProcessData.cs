namespace Quillet.Game;

/// <summary>State that features share until the game is closed. None of it is stored.</summary>
public sealed class ProcessData : IData
{
    /// <summary>Stars that the player has just won in a daily puzzle; -1 after they have been shown.</summary>
    public int dailyGetStar = -1;

    /// <summary>Whether the map opens with the calendar of the daily puzzles, because the player has left such a puzzle.</summary>
    public bool IntoMapShowDailyPanel;

    /// <summary>Whether the player's segment has been determined since the start.</summary>
    public bool PlayerHasTag;

    /// <summary>The names of the once-per-start pop-ups that have been shown since the start, joined without a separator.</summary>
    public string AutoShowActivitysDialogIDs = "";

    /// <summary>Only shown in the debug console.</summary>
    public int currentButterfly;

    /// <summary>The activities that the server has sent; null until then.</summary>
    public ActivityData? ActivityData;

    /// <summary>Whether pop-ups on the map have to wait, because a reward is still being animated or a guide is open or due.</summary>
    public bool Show13UserGuid;

    public bool PlayerSceneToMapButterflyGuide;
    public string ABLoadProgress = "OK";

    /// <summary>Whether the title screen continues with the gift for signing in, after the player has chosen the save from another computer.</summary>
    public bool DoFbLoginDialogShowQueueFinish;

    /// <summary>Whether the title screen hasn't been shown yet since the start, or since the game was reset after a long break.</summary>
    public bool FirstLoadLoginScene;

    /// <summary>Only shown in the debug console.</summary>
    public int LevelTemp;

    /// <summary>Whether the server's time is known. Activities need it.</summary>
    public bool TimeServerReachAble;

    /// <summary>Whether the latest request for the server's main configuration was successful.</summary>
    public bool GetMainConfig;

    public bool GetActivityConfig;

    /// <summary>The result of the last upload of the score, for the debug console.</summary>
    public string rankUploadInfo = "";

    public string BuyiapCostMax_Login = "";

    /// <summary>Only shown in the debug console.</summary>
    public string tempFBInfo = "";

    /// <summary>Whether the schedule of the Halloween nights has been loaded.</summary>
    public bool holidayConfigLoad;

    /// <summary>How often the player has clicked on the button of today's Halloween night. Above 0, the button has no badge.</summary>
    public int halloweenDot;

    /// <summary>Whether the next rewarded video was offered because of wrong words.</summary>
    public bool tvWrong3Guid;

    public void Initilize() => dailyGetStar = -1;
}
