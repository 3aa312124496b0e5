/*
 * Counts frames and, whenever more than UpdateInterval seconds have passed, divides them by the
 * time that really passed and shows the result.
 */
namespace Quillet.Game;

/// <summary>Shows the frames per second, except in release builds.</summary>
public sealed class ShowFPS : Component
{
    private readonly Label label = new("FPS")
    {
        TextSize = 40, Anchor = Anchor.TopLeft, Pivot = (0, 1), Align = Align.Left, Size = (300, 60), Position = (20, -10),
        OutlineColor = Theme.Ink, OutlineWidth = 3,
    };
    private double intervalStart;
    private int frames;

    /// <summary>In seconds.</summary>
    public float UpdateInterval { get; init; } = 0.5f;

    public float FramesPerSecond { get; private set; }

    /// <summary>
    /// Without a ConsoleManager this is false, so the label is shown.
    /// </summary>
    private static bool IsRelease => ConsoleManager.Instance is { AppIsRelease: true };

    protected override void OnStart()
    {
        intervalStart = Stage.Clock.RealTime;
        Node.Add(label);
    }

    protected override void OnUpdate()
    {
        // Checked in each frame, so the label follows a change of the flag.
        label.Active = !IsRelease;
        if (IsRelease) return;
        frames++;
        var now = Stage.Clock.RealTime;
        if (now - intervalStart <= UpdateInterval) return;
        // For example, 30 frames in 0.6 seconds give 50. The divisor is greater than
        // UpdateInterval here.
        FramesPerSecond = (float)(frames / (now - intervalStart));
        frames = 0;
        intervalStart = now;
        label.SetText($"FPS:{FramesPerSecond:0.00}");
    }
}
