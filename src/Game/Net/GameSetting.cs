namespace Quillet.Game;

public static class GameSetting
{
    public const string AndroidTag = "android";

    /// <summary>What requests name as the build.</summary>
    public const int BuildVersion = 2;

    public static string GetPlatform() => AndroidTag;
}
