namespace Quillet.Service;

/// <summary>Where a computer tells how far its player is. Question and answer are records in <see cref="Cipher"/>.</summary>
public static class SavePaths
{
    /// <summary>Tells it, and hears whether another computer is ahead.</summary>
    public const string Sync = "/updateAndroidSyncData";
    /// <summary>What the player has chosen to keep takes the place of all else.</summary>
    public const string Keep = "/writeAndroidSyncData";
    /// <summary>The field that stands beside the record: all purchases, a list of <see cref="Bought"/>.</summary>
    public const string Purchases = "purchases";

    /// <summary>The code of an answer: another computer has told more than the player had seen when they chose, so nothing was put in its place.</summary>
    public const int GoneOn = 409;
}

public sealed class SyncResponse
{
    public int code { get; set; }
    public string message { get; set; } = "";
    /// <summary>1 for the computer with which the player's saves began.</summary>
    public int is_first_fb_bind { get; set; }
    /// <summary>1 for a computer that came when there were enough already, so that another one had to go.</summary>
    public int is_fb_bind_full { get; set; }
    /// <summary>The record of which the player has to hear (<see cref="SyncData.IsNewsFor"/>), or from which they have to choose.</summary>
    public SyncData? web_data { get; set; }
    /// <summary>1 while the player hasn't chosen between that and the game over which five words were entered.</summary>
    public int must_choose { get; set; }
    /// <summary>What the player has bought on any computer.</summary>
    public List<Bought>? purchases { get; set; }
}

public sealed class UploadResponse
{
    public int code { get; set; }
    public string message { get; set; } = "";
    public List<Bought>? purchases { get; set; }
}
