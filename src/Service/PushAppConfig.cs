namespace Quillet.Service;

/// <summary>An advertisement for another game, and the places where it is shown: 1 in a property that ends in "Display" turns that place on.</summary>
/// <param name="TextureArray">Numbers of the pictures.</param>
public sealed record PushAppConfig(string? UrlScheme = "", int LoginDisplay = 0, int WinDisplay = 0, int Level1Display = 0, int[]? TextureArray = null)
{
    public const string Path = "/api/glyphFair/pushInitConfig";
}
