namespace Quillet.Game;

/// <summary>The switches that tell the game whether it runs as a release or as a test build.</summary>
public sealed class ConsoleManager : Component
{
    private static readonly PerStage<ConsoleManager?> instance = new();

    /// <summary>None before the first scene stands.</summary>
    public static ConsoleManager? _instacne => instance.Value.OrNull();

    /// <summary>Ask the servers made for tests, and show what they would hide.</summary>
    public bool UseTestURL { get; set; }
    /// <summary>Cells that are asked to help show their letter.</summary>
    public bool ShowAssistAnswer { get; set; }
    public bool AppIsRelease { get; set; } = true;
    /// <summary>Activities on the map count progress.</summary>
    public bool OpenActivity { get; set; }

    public void Init()
    {
        AppIsRelease = PlatformUtil.GetAppIsRelease(false);
        UseTestURL = !AppIsRelease;
        KeelLog.Log.Info("正式服务器？：" + AppIsRelease);
    }

    protected override void OnCreate() => instance.Value = this;
}
