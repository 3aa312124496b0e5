namespace Quillet.Game;

/// <summary>A friend as the cloud knows them.</summary>
public sealed class FBFriendItem
{
    public string id = "001";
    public string photoUrl = "default";
    public string name = "name";
    public string world = "2";
    public string subWorld = "3";
    public string level = "10";
    public string score = "0";

    /// <summary>0 when it is no number: one bad record mustn't spoil the list.</summary>
    public int GetScore() => int.TryParse(score, out var points) ? points : 0;
}
