namespace Quillet.Service;

/// <summary>A player as friends see them. The game and the service exchange all values as text.</summary>
public sealed class FBFriendItem
{
    public string id = "001";

    /// <summary>The name of one of the game's own pictures, such as "avatar_7". Any other value shows the default picture.</summary>
    public string photoUrl = "default";

    public string name = "name";
    public string world = "2";
    public string subWorld = "3";
    public string level = "10";
    public string score = "0";

    /// <summary>The friends whom this player has invited, by their ids.</summary>
    public Dictionary<string, string>? sentInvited = [];

    /// <summary>Returns 0 if the score isn't a number, so that one invalid record doesn't break the whole list.</summary>
    public int GetScore() => int.TryParse(score, out var points) ? points : 0;
}
