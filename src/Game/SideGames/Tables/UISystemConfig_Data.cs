namespace Quillet.Game.SideGames;

/// <summary>The settings of a page in the puzzle games.</summary>
public sealed class UISystemConfig_Data : SheetRow
{
    public string Name = "";

    /// <summary>The name of the page's class.</summary>
    public string Path = "";

    /// <summary>Whether the page fills the screen and replaces all open pages. Otherwise, it is a popup.</summary>
    public bool CloseOtherPage;

    /// <summary>Whether the player returns to this page when a page that replaced it closes.</summary>
    public bool CanBack;

    /// <summary>If several pages are waiting to open, the one with the lowest number opens first.</summary>
    public int Priority;

    public int openSound;
    public string mainUIButton = "";

    /// <summary>How dark the screen behind the page is, from 0 to 1. Negative if there is no dark background.</summary>
    public float MaskAlpha = -1;

    /// <summary>Whether a closed page stays in memory, so that it can be opened again.</summary>
    public bool NeedCache;

    public int LevelID;
    public string Path_DE = "";
    public string Path_French = "";
}
