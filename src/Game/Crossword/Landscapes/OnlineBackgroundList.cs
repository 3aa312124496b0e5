using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Maps the names of background pictures to the addresses from which they are loaded.</summary>
public sealed class OnlineBackgroundList
{
    [JsonProperty("data")]
    public List<OnlineBackgroundData> Backgrounds = [];

    /// <summary>Returns the address of the picture with this name; empty if there is no such picture.</summary>
    public string GetUrlByBackgroundName(string name) => Backgrounds.Find(background => background.Name == name)?.Url ?? "";

    /// <summary>Returns the name of the picture at this address; empty if there is no such picture.</summary>
    public string GetNameByBackgroundUrl(string url) => Backgrounds.Find(background => background.Url == url)?.Name ?? "";
}

public sealed class OnlineBackgroundData
{
    [JsonProperty("id")]
    public int Id;

    [JsonProperty("name")]
    public string Name = "";

    /// <summary>The address of the picture: a web address, or "content:" followed by the name of a picture in the game's own files.</summary>
    [JsonProperty("url")]
    public string Url = "";
}
