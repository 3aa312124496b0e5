namespace Quillet.Game.SideGames;

/// <summary>A row in the table of pages of the puzzle games' scene.</summary>
public sealed class UISystemConfig_Data : SheetRow
{
    public string Name = "";

    /// <summary>The name of the page's class.</summary>
    public string Path = "";

    /// <summary>Whether the page fills the screen and replaces all open pages.</summary>
    public bool CloseOtherPage;

    /// <summary>Whether the page opens again when the full page that replaced it closes.</summary>
    public bool CanBack;

    /// <summary>Pages that wait to be opened are opened in ascending order.</summary>
    public int Priority;

    public int openSound;
    public string mainUIButton = "";

    /// <summary>The opacity of the dark backdrop behind the page, from 0 to 1; negative for none.</summary>
    public float MaskAlpha = -1;

    /// <summary>Whether the page is kept in memory when it closes, and used again when it opens the next time.</summary>
    public bool NeedCache;

    public int LevelID;
    public string Path_DE = "";
    public string Path_French = "";
}
