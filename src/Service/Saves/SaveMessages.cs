namespace Quillet.Service;

/// <summary>The endpoints for saved games. Requests and responses are encrypted with <see cref="Cipher"/>.</summary>
public static class SavePaths
{
    /// <summary>Uploads the save of a computer. The response says whether another computer is ahead.</summary>
    public const string Sync = "/updateAndroidSyncData";

    /// <summary>Replaces the stored save with the one that the player has chosen to keep.</summary>
    public const string Replace = "/writeAndroidSyncData";

    /// <summary>The form field with a list of all purchases, as <see cref="SavedPurchase"/>.</summary>
    public const string Purchases = "purchases";

    /// <summary>Response code: another computer has stored new progress since the player was asked to choose, so the stored save wasn't replaced.</summary>
    public const int Conflict = 409;
}

public sealed class SyncResponse
{
    public int code { get; set; }
    public string message { get; set; } = "";

    /// <summary>1 if this computer was the first to upload a save after the player had signed in.</summary>
    public int is_first_fb_bind { get; set; }

    /// <summary>1 if the player already had the maximum number of computers, so that another one was signed out for this one.</summary>
    public int is_fb_bind_full { get; set; }

    /// <summary>The stored save, if the player has to decide between it and their own (<see cref="SyncData.ShouldBeOfferedTo"/>).</summary>
    public SyncData? web_data { get; set; }

    /// <summary>1 if the player has to choose because they signed in on a computer that already had a game.</summary>
    public int must_choose { get; set; }

    /// <summary>The purchases from all computers of the player.</summary>
    public List<SavedPurchase>? purchases { get; set; }
}

public sealed class UploadResponse
{
    public int code { get; set; }
    public string message { get; set; } = "";
    public List<SavedPurchase>? purchases { get; set; }
}
