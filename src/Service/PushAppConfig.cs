namespace Quillet.Service;

/// <summary>An advertisement for another game. Each "…Display" parameter is 1 if the advertisement is shown in that place.</summary>
/// <param name="TextureArray">The numbers of the advertisement's pictures.</param>
public sealed record PushAppConfig(string? UrlScheme = "", int LoginDisplay = 0, int WinDisplay = 0, int Level1Display = 0, int[]? TextureArray = null)
{
    public const string Path = "/api/glyphFair/pushInitConfig";
}
