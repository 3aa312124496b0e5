namespace Quillet.Game;

public static class GameSetting
{
    public const string AndroidTag = "android";
    public const string IosTag = "ios";

    /// <summary>What requests name as the build.</summary>
    public static int BuildVersion { get; set; }

    public static void Init() => BuildVersion = 2;

    public static string GetPlatform() => AndroidTag;
}
