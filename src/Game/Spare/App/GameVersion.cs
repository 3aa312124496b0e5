namespace Quillet.Game;

/// <summary>The versions of the editions for other platforms. <see cref="PlatformUtil.GetVersionName"/> returns that of the running game.</summary>
public static class GameVersion
{
    public const string Android = "1.0.0";
    public const string Ios = "1.0";
    public const string WindowsPhone = "1.0.0.0";
}
