namespace Quillet.Game;

/// <summary>Maps the names of background pictures to the addresses that they are loaded from.</summary>
public sealed class OnlineBackgroundList
{
    public List<OnlineBackgroundData> data = [];

    /// <summary>Returns an empty text if there is no such picture.</summary>
    public string GetUrlByBackgroundName(string name) => data.Find(background => background.name == name)?.url ?? "";

    /// <summary>Returns an empty text if there is no such picture.</summary>
    public string GetNameByBackgroundUrl(string url) => data.Find(background => background.url == url)?.name ?? "";
}

public sealed class OnlineBackgroundData
{
    public int id;
    public string name = "";

    /// <summary>A web address, or "content:" followed by the name of a picture in the game's own files.</summary>
    public string url = "";
}
