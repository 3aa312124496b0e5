namespace Quillet.Game;

/// <summary>Where each background comes from.</summary>
public sealed class OnlineBackgroundList
{
    public List<OnlineBackgroundData> data = [];

    /// <summary>Empty when there is no such picture.</summary>
    public string GetUrlByBackgroundName(string name) => data.Find(background => background.name == name)?.url ?? "";
    public string GetNameByBackgroundUrl(string url) => data.Find(background => background.url == url)?.name ?? "";
}

public sealed class OnlineBackgroundData
{
    public int id;
    public string name = "";
    /// <summary>An address on the web, or "content:" and the name of a picture that the game ships.</summary>
    public string url = "";
}
