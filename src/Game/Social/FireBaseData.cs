namespace Quillet.Game;

/// <summary>Who the player and their friends are to the cloud.</summary>
public sealed class FireBaseData : IData
{
    /// <summary>Empty for a player who never logged in.</summary>
    public string FBUserID { get; set; } = "";
    public string FBUsername { get; set; } = "";
    public string FaceBookImageUrl { get; set; } = "";
    /// <summary>By their ids.</summary>
    public Dictionary<string, FBFriendItem> listFriend { get; } = [];

    /// <summary>How often the title has offered to log in.</summary>
    public int FacebookPanelShowTimes { get; set; }

    public void Initilize() { }
}
