namespace Quillet.Game;

public static partial class GameSetting
{
    public const string AndroidTag = "android";

    private static readonly PerStage<int> BuildVersionPerStage = new();

    /// <summary>The build number that requests to the server contain.</summary>
    public static int BuildVersion { get => BuildVersionPerStage.Value; set => BuildVersionPerStage.Value = value; }

    public static void Init() => BuildVersion = 2;

    public static string GetPlatform() => AndroidTag;
}
