namespace Quillet.Service;

/// <summary>A player as friends see them. All of it is text, under just these names.</summary>
public sealed class FBFriendItem
{
    public string id = "001";
    /// <summary>One of the game's own pictures, such as "avatar_7". Anything else shows the default one.</summary>
    public string photoUrl = "default";
    public string name = "name";
    public string world = "2";
    public string subWorld = "3";
    public string level = "10";
    public string score = "0";
    /// <summary>By the ids of those whom this player invited.</summary>
    public Dictionary<string, string>? sentInvited = [];

    /// <summary>0 when it is no number: one bad record mustn't spoil the list.</summary>
    public int GetScore() => int.TryParse(score, out var points) ? points : 0;
}
