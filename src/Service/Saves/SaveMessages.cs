namespace Quillet.Service;

/// <summary>Where a computer tells how far its player is. Question and answer are records in <see cref="Cipher"/>.</summary>
public static class SavePaths
{
    /// <summary>Tells it, and hears whether another computer is ahead.</summary>
    public const string Sync = "/updateAndroidSyncData";
    /// <summary>Replaces the stored save with the one that the player has chosen to keep.</summary>
    public const string Replace = "/writeAndroidSyncData";
    /// <summary>The field that stands beside the record: all purchases, a list of <see cref="SavedPurchase"/>.</summary>
    public const string Purchases = "purchases";

    /// <summary>Response code: another computer has stored new progress since the player was asked to choose, so it wasn't replaced.</summary>
    public const int Conflict = 409;
}

public sealed class SyncResponse
{
    public int code { get; set; }
    public string message { get; set; } = "";
    /// <summary>1 for the computer with which the player's saves began.</summary>
    public int is_first_fb_bind { get; set; }
    /// <summary>1 for a computer that came when there were enough already, so that another one had to go.</summary>
    public int is_fb_bind_full { get; set; }
    /// <summary>The stored save, if the player has to decide between it and their own (<see cref="SyncData.ShouldBeOfferedTo"/>).</summary>
    public SyncData? web_data { get; set; }
    /// <summary>1 while the player hasn't chosen between that and the game over which five words were entered.</summary>
    public int must_choose { get; set; }
    /// <summary>What the player has bought on any computer.</summary>
    public List<SavedPurchase>? purchases { get; set; }
}

public sealed class UploadResponse
{
    public int code { get; set; }
    public string message { get; set; } = "";
    public List<SavedPurchase>? purchases { get; set; }
}
