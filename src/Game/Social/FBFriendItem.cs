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
}
