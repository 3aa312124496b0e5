namespace Quillet.Game;

/// <summary>The versions of the editions for other platforms. <see cref="PlatformUtil.GetVersionName"/> returns that of the running game.</summary>
public static class GameVersion
{
    public const string ANDROID = "1.0.0";
    public const string IOS = "1.0";
    public const string WP = "1.0.0.0";
}
