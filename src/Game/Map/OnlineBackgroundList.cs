namespace Quillet.Game;

/// <summary>The backgrounds that can be downloaded.</summary>
public sealed class OnlineBackgroundList
{
    public List<OnlineBackgroundData> data = [];
}

public sealed class OnlineBackgroundData
{
    public int id;
    public string name = "";
    public string url = "";
}
