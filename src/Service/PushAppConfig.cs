namespace Quillet.Service;

/// <summary>Where another game is shown, by 1 for each place, and with which pictures.</summary>
public sealed record PushAppConfig(string? UrlScheme = "", int LoginDisplay = 0, int WinDisplay = 0, int Level1Display = 0, int[]? TextureArray = null)
{
    public const string Path = "/api/glyphFair/pushInitConfig";
}
