using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Maps the names of background pictures to the addresses that they are loaded from.</summary>
public sealed class OnlineBackgroundList
{
    [JsonProperty("data")]
    public List<OnlineBackgroundData> Backgrounds = [];

    /// <summary>Returns an empty text if there is no such picture.</summary>
    public string GetUrlByBackgroundName(string name) => Backgrounds.Find(background => background.Name == name)?.Url ?? "";

    /// <summary>Returns an empty text if there is no such picture.</summary>
    public string GetNameByBackgroundUrl(string url) => Backgrounds.Find(background => background.Url == url)?.Name ?? "";
}

public sealed class OnlineBackgroundData
{
    [JsonProperty("id")]
    public int Id;

    [JsonProperty("name")]
    public string Name = "";

    /// <summary>A web address, or "content:" followed by the name of a picture in the game's own files.</summary>
    [JsonProperty("url")]
    public string Url = "";
}
