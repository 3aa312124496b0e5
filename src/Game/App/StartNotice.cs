namespace Quillet.Game;

/// <summary>
/// Shows what failed while the game was starting, also what was caught and logged: otherwise the player waits before
/// a screen that never ends. It goes when the start is over and nothing failed. It is drawn without any picture, since those
/// may be what failed.
/// </summary>
public sealed class StartNotice : Component
{
    private const int LinesOfTrace = 4;

    private Button? close;

    private static bool Started => Stage.Scenes.Active is not ("" or SceneNames.Init);

    protected override void OnCreate()
    {
        Log.Written += OnLog;
        Stage.Scenes.Loaded += OnSceneLoaded;
        // That failed before this was here.
        if (Stage.Pictures.ListError is { } error) OnLog(LogLevel.Error, "The list of pictures is damaged.", error);
    }

    protected override void OnDestroy()
    {
        Log.Written -= OnLog;
        Stage.Scenes.Loaded -= OnSceneLoaded;
    }

    /// <summary>May come from any thread.</summary>
    private void OnLog(LogLevel level, string text, Exception? error)
    {
        if (error is not null) Stage.Post(() => Show(text, error));
    }

    private void OnSceneLoaded(string sceneName, bool onTop)
    {
        if (!Started) return;
        if (close is null) Node.Destroy();
        else close.Text = "Continue";
    }

    private void Show(string text, Exception error)
    {
        // What failed first is what matters.
        if (close is not null || Destroyed) return;
        Node.Add(new Panel { Anchor = Anchor.Fill, Color = Theme.Dimmer, Touchable = true });
        Node.Add(new Panel("StartFault")
        {
            Color = Theme.Cream,
            Size = (600, 720),
            Children =
            [
                new Label
                {
                    Anchor = Anchor.Top, Y = -110, Size = (480, 60),
                    Text = "Something went wrong at the start", TextSize = Theme.Heading, MinTextSize = Theme.Small, Color = Theme.Ink,
                },
                Paragraph("Text", -160, 180, text, Theme.Body, Theme.Ink),
                Paragraph("Trace", -360, 200, Trace(error), Theme.Small, Theme.SoftInk),
                close = new Button
                {
                    Anchor = Anchor.Bottom, Y = 100, Size = (300, 90), Click = Close,
                    Children =
                    [
                        new Panel { Anchor = Anchor.Fill, Color = Theme.Blue },
                        new Label { Text = Started ? "Continue" : "Quit", TextSize = Theme.Heading },
                    ],
                },
            ],
        });
    }

    private static Label Paragraph(string name, float y, float height, string text, float size, Color color) => new(name)
    {
        Anchor = Anchor.Top,
        Pivot = (0.5f, 1),
        Y = y,
        Size = (480, height),
        Text = text,
        TextSize = size,
        Wrap = true,
        MinTextSize = 14,
        VerticalAlign = 1,
        Color = color,
    };

    /// <summary>Where it failed, without the folders of whoever built the game.</summary>
    private static string Trace(Exception error) => string.Join('\n', (error.StackTrace ?? "").Split('\n')
        .Take(LinesOfTrace).Select(static line => line.Split(" in ")[0].Split('(')[0].Trim()).Prepend(error.GetType().Name));

    private void Close()
    {
        if (Started) Node.Destroy();
        else Stage.Quit();
    }
}
