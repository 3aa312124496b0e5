namespace Quillet.Game;

/// <summary>Holds the switches for test builds and for the testers' console.</summary>
public sealed class ConsoleManager : Component
{
    private static readonly PerStage<ConsoleManager?> InstancePerStage = new();

    /// <summary>Null until the first scene has been created.</summary>
    public static ConsoleManager? Instance => InstancePerStage.Value.OrNull();

    /// <summary>Whether test servers are used, and messages for testers are shown.</summary>
    public bool UseTestURL { get; set; }

    /// <summary>Whether the cells of the crossword show their letters to testers.</summary>
    public bool ShowAssistAnswer { get; set; }

    /// <summary>Whether the game behaves like a release. Always true before <see cref="Init"/> is called.</summary>
    public bool AppIsRelease { get; set; } = true;

    /// <summary>Whether activities on the map count progress.</summary>
    public bool OpenActivity { get; set; }

    public void Init()
    {
        AppIsRelease = PlatformUtil.GetAppIsRelease(ignoresForcedRelease: false);
        UseTestURL = !AppIsRelease;
        // "Release servers?"
        KeelLog.Log.Info("正式服务器？：" + AppIsRelease);
    }

    protected override void OnCreate() => InstancePerStage.Value = this;
}
