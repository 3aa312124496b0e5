namespace Quillet.Game;

/// <summary>
/// Shows a message if an error occurs while the game starts. Otherwise, the player might wait in front of a loading screen that never ends. The
/// message uses no pictures, because loading them may be what has failed. If the game starts without errors, this component removes its node.
/// </summary>
public sealed class StartNotice : Component
{
    private const int TraceLineCount = 4;

    /// <summary>The button that closes the error message. Null until an error is shown.</summary>
    private Button? closeButton;

    private bool IsErrorShown => closeButton is not null;

    /// <summary>Whether the game has started, so that the player can use it even if an error has occurred.</summary>
    private static bool HasStarted => Stage.Scenes.Active is not ("" or SceneNames.Init);

    protected override void OnCreate()
    {
        Log.Written += OnLog;
        Stage.Scenes.Loaded += OnSceneLoaded;
        // If the list of pictures is damaged, the error was logged before this component existed. So check for it here.
        if (Stage.Pictures.ListError is { } error) OnLog(LogLevel.Error, "The list of pictures is damaged.", error);
    }

    protected override void OnDestroy()
    {
        Log.Written -= OnLog;
        Stage.Scenes.Loaded -= OnSceneLoaded;
    }

    /// <summary>Called for each line of the log, on any thread. Shows all errors, even those that the game has handled.</summary>
    private void OnLog(LogLevel level, string text, Exception? error)
    {
        if (error is not null) Stage.Post(() => Show(text, error));
    }

    private void OnSceneLoaded(string sceneName, bool onTop)
    {
        if (!HasStarted) return;
        if (closeButton is null) Node.Destroy();
        else closeButton.Text = "Continue";
    }

    private void Show(string text, Exception error)
    {
        // Only show the first error, because later ones are often caused by it.
        if (IsErrorShown || IsDestroyed) return;
        closeButton = CreateCloseButton();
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
                CreateParagraph("Text", -160, 180, text, Theme.Body, Theme.Ink),
                CreateParagraph("Trace", -360, 200, GetShortTrace(error), Theme.Small, Theme.SoftInk),
                closeButton,
            ],
        });
    }

    private Button CreateCloseButton() => new()
    {
        Anchor = Anchor.Bottom, Y = 100, Size = (300, 90), Click = Close,
        Children =
        [
            new Panel { Anchor = Anchor.Fill, Color = Theme.Blue },
            new Label { Text = HasStarted ? "Continue" : "Quit", TextSize = Theme.Heading },
        ],
    };

    private static Label CreateParagraph(string name, float y, float height, string text, float size, Color color) => new(name)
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

    /// <summary>Returns the type of the error and the last methods that were called, without parameters and file paths.</summary>
    private static string GetShortTrace(Exception error)
    {
        var traceLines = (error.StackTrace ?? "").Split('\n').Take(TraceLineCount);
        var methods = traceLines.Select(static line => line.Split(" in ")[0].Split('(')[0].Trim());
        return string.Join('\n', methods.Prepend(error.GetType().Name));
    }

    private void Close()
    {
        if (HasStarted) Node.Destroy();
        else Stage.Quit();
    }
}
