namespace Quillet.Game;

/// <summary>
/// Shows what failed while the game was starting, also what was caught and logged: otherwise the player waits before
/// a screen that never ends. It goes when the start is over and nothing failed.
/// </summary>
public sealed class StartNotice : Component
{
    private const int LinesOfTrace = 6;

    private Button? close;

    private static bool Started => Stage.Scenes.Active is not ("" or SceneNames.Init);

    protected override void OnCreate()
    {
        Log.Written += OnLog;
        KeelLog.Log.Faulted += OnFault;
        Stage.Scenes.Loaded += OnSceneLoaded;
    }

    protected override void OnDestroy()
    {
        Log.Written -= OnLog;
        KeelLog.Log.Faulted -= OnFault;
        Stage.Scenes.Loaded -= OnSceneLoaded;
    }

    private void OnLog(LogLevel level, string text, Exception? error) => OnFault(text, error);

    /// <summary>May come from any thread.</summary>
    private void OnFault(string text, Exception? error)
    {
        if (error is not null) Stage.Post(() => Show(text, error));
    }

    private void OnSceneLoaded(string sceneName, bool onTop)
    {
        if (!Started) return;
        if (close is null) Node.Destroy();
        else close.Text = "Go on";
    }

    private void Show(string text, Exception error)
    {
        // What failed first is what matters.
        if (close is not null || Destroyed) return;
        var trace = string.Join('\n', $"{error}".Split('\n').Take(LinesOfTrace).Select(static line => line.Trim()));
        Node.Add(new Panel { Anchor = Anchor.Fill, Color = Theme.Dimmer, Touchable = true });
        Node.Add(new Panel("StartFault")
        {
            Picture = "ui/card",
            Size = (620, 760),
            Children =
            [
                new Label { Anchor = Anchor.Top, Y = -80, Text = "The game didn't start well", Size = (540, 60), TextSize = Theme.Heading, BestFitFrom = 20, Color = Theme.Ink },
                new Label("Text") { Anchor = Anchor.Top, Pivot = (0.5f, 1), Y = -140, Size = (540, 150), Text = text, TextSize = Theme.Body, Wrap = true, BestFitFrom = 16, VerticalAlign = 1, Color = Theme.Ink },
                new Label { Anchor = Anchor.Top, Pivot = (0.5f, 1), Y = -310, Size = (540, 270), Text = trace, TextSize = Theme.Small, Wrap = true, BestFitFrom = 12, VerticalAlign = 1, Align = Align.Left, Color = Theme.SoftInk },
                close = new Button(Theme.Blue, Started ? "Go on" : "Quit") { Anchor = Anchor.Bottom, Y = 100, Click = Close },
            ],
        });
    }

    private void Close()
    {
        if (Started) Node.Destroy();
        else Stage.Quit();
    }
}
