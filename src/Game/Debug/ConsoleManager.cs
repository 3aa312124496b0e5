namespace Quillet.Game;

/// <summary>Stores which features for testers are switched on.</summary>
public sealed class ConsoleManager : Component
{
    private static readonly PerStage<ConsoleManager?> InstancePerStage = new();

    /// <summary>The manager, or null until the first scene has been created.</summary>
    public static ConsoleManager? Instance => InstancePerStage.Value.OrNull();

    /// <summary>Whether the game uses test servers and shows messages for testers.</summary>
    public bool UseTestURL { get; set; }

    /// <summary>Whether testers see the solution in the cells of the crossword.</summary>
    public bool ShowAssistAnswer { get; set; }

    /// <summary>Whether the game behaves like a release build. Always true before <see cref="Init"/> is called.</summary>
    public bool AppIsRelease { get; set; } = true;

    /// <summary>Whether the player can make progress in the activities on the map.</summary>
    public bool OpenActivity { get; set; }

    public void Init()
    {
        AppIsRelease = PlatformUtil.GetAppIsRelease(ignoresForcedRelease: false);
        UseTestURL = !AppIsRelease;
        // Log text: "Release servers?"
        KeelLog.Log.Info("正式服务器？：" + AppIsRelease);
    }

    protected override void OnCreate() => InstancePerStage.Value = this;
}
