namespace Quillet.Service;

/// <summary>The paths of the endpoints for saved games. Requests and responses are encrypted with <see cref="Cipher"/>.</summary>
public static class SavePaths
{
    /// <summary>Uploads the saved game. If the player is further ahead on another computer, the response contains that computer's save.</summary>
    public const string Sync = "/updateAndroidSyncData";

    /// <summary>Replaces the save on the server with the one that the player wants to keep.</summary>
    public const string Replace = "/writeAndroidSyncData";

    /// <summary>The name of the form field that lists all purchases of the player. Each one is a <see cref="SavedPurchase"/>.</summary>
    public const string Purchases = "purchases";

    /// <summary>Response code: the save wasn't replaced, because the player has made progress on another computer since choosing.</summary>
    public const int Conflict = 409;
}

public sealed class SyncResponse
{
    public int code { get; set; }
    public string message { get; set; } = "";

    /// <summary>1 if this is the first computer that has uploaded a save since the player signed in.</summary>
    public int is_first_fb_bind { get; set; }

    /// <summary>1 if the player had too many computers, so that another one was signed out.</summary>
    public int is_fb_bind_full { get; set; }

    /// <summary>The save on the server, if the player has to choose between it and the one on this computer. Otherwise null.</summary>
    public SyncData? web_data { get; set; }

    /// <summary>1 if the player has to choose which save to keep, because they signed in on a computer that already had a game.</summary>
    public int must_choose { get; set; }

    /// <summary>The purchases that the player has made on all computers.</summary>
    public List<SavedPurchase>? purchases { get; set; }
}

public sealed class UploadResponse
{
    public int code { get; set; }
    public string message { get; set; } = "";
    public List<SavedPurchase>? purchases { get; set; }
}
