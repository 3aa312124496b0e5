namespace Quillet.Game;

/// <summary>Holds the switches for test builds and for the testers' console.</summary>
public sealed class ConsoleManager : Component
{
    private static readonly PerStage<ConsoleManager?> instance = new();

    /// <summary>Null until the first scene has been created.</summary>
    public static ConsoleManager? Instance => instance.Value.OrNull();

    /// <summary>Whether test servers are used, and messages for testers are shown.</summary>
    public bool UseTestURL { get; set; }

    /// <summary>Whether cells show their letters. For testers.</summary>
    public bool ShowAssistAnswer { get; set; }

    public bool AppIsRelease { get; set; } = true;

    /// <summary>Whether activities on the map count progress.</summary>
    public bool OpenActivity { get; set; }

    public void Init()
    {
        AppIsRelease = PlatformUtil.GetAppIsRelease(false);
        UseTestURL = !AppIsRelease;
        KeelLog.Log.Info(AppIsRelease ? "This is a release build" : "This is a test build, which uses test servers");
    }

    protected override void OnCreate() => instance.Value = this;
}
