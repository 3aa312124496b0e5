namespace Quillet.Service;

/// <summary>What friends can see about a player. All values are sent as text.</summary>
public sealed class FBFriendItem
{
    public string id = "001";

    /// <summary>The name of the player's picture, such as "avatar_7". If there is no such picture, the game shows the default one.</summary>
    public string photoUrl = "default";

    public string name = "name";
    public string world = "2";
    public string subWorld = "3";
    public string level = "10";
    public string score = "0";

    /// <summary>The friends whom this player has invited. The keys are their ids.</summary>
    public Dictionary<string, string>? sentInvited = [];

    /// <summary>Returns the score as a number; 0 if the text is invalid, so that one invalid record doesn't break the whole list.</summary>
    public int GetScore() => int.TryParse(score, out var points) ? points : 0;
}
