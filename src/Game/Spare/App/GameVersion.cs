namespace Quillet.Game;

/// <summary>What each edition calls its version. That of the running game is <see cref="PlatformUtil.GetVersionName"/>.</summary>
public static class GameVersion
{
    public const string ANDROID = "1.0.0";
    public const string IOS = "1.0";
    public const string WP = "1.0.0.0";
}
