namespace Quillet.Game.SideGames;

/// <summary>A page of the puzzle games' scene.</summary>
public sealed class UISystemConfig_Data : SheetRow
{
    public string Name = "";
    /// <summary>The class that shows it.</summary>
    public string Path = "";
    /// <summary>Whether it fills the screen and takes the place of all others.</summary>
    public bool CloseOtherPage;
    /// <summary>Whether it comes back when the full page that took its place closes.</summary>
    public bool CanBack;
    /// <summary>Of those that wait for their turn the lowest comes first.</summary>
    public int Priority;
    public int openSound;
    public string mainUIButton = "";
    /// <summary>How dark it makes what lies below; below 0 not at all.</summary>
    public float MaskAlpha = -1;
    /// <summary>Whether it is kept when it closes, and shown again.</summary>
    public bool NeedCache;
    public int LevelID;
    public string Path_DE = "";
    public string Path_French = "";
}
