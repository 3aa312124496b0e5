namespace Quillet.Game;

/// <summary>Shows the frames per second, except in release builds.</summary>
public sealed class ShowFPS : Component
{
    private readonly Label label = new("FPS")
    {
        TextSize = 40, Anchor = Anchor.TopLeft, Pivot = (0, 1), Align = Align.Left, Size = (300, 60), Position = (20, -10),
        OutlineColor = Theme.Ink, OutlineWidth = 3,
    };
    private double lastInterval;
    private int frames;

    /// <summary>In seconds.</summary>
    public float updateInterval { get; init; } = 0.5f;

    public float currFPS { get; private set; }

    private static bool IsRelease => ConsoleManager.Instance is { AppIsRelease: true };

    protected override void OnStart()
    {
        lastInterval = Stage.Clock.RealTime;
        Node.Add(label);
    }

    protected override void OnUpdate()
    {
        label.Active = !IsRelease;
        if (IsRelease) return;
        frames++;
        var now = Stage.Clock.RealTime;
        if (now - lastInterval <= updateInterval) return;
        currFPS = (float)(frames / (now - lastInterval));
        frames = 0;
        lastInterval = now;
        label.SetText($"FPS:{currFPS:0.00}");
    }
}
