namespace Quillet.Game;

public static class GameSetting
{
    private static readonly PerStage<int> BuildVersionPerStage = new();

    public const string AndroidTag = "android";
    public const string IosTag = "ios";

    /// <summary>The number of the build that is sent in requests.</summary>
    public static int BuildVersion { get => BuildVersionPerStage.Value; set => BuildVersionPerStage.Value = value; }

    public static void Init() => BuildVersion = 2;

    public static string GetPlatform() => AndroidTag;
}
