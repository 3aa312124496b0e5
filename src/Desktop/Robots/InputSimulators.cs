namespace Quillet.Desktop.Robots;

/// <summary>The pointer and the keys that a robot uses, with or without a window.</summary>
internal interface IInputSimulator
{
    void SimulatePointer(Vec2 screen);
    void SimulateButton(bool down);
    void SimulateKey(Key key, bool down);

    /// <summary>Saves a screenshot of the next frame.</summary>
    void TakeScreenshot(string path);
}

internal sealed class WindowInputSimulator(Window window) : IInputSimulator
{
    public void SimulatePointer(Vec2 screen) => window.SimulatePointer(screen);
    public void SimulateButton(bool down) => window.SimulateButton(down);
    public void SimulateKey(Key key, bool down) => window.SimulateKey(key, down);
    public void TakeScreenshot(string path) => window.TakeScreenshot(path);
}

/// <summary>Passes events to the stage's input without a window. There is nothing to take screenshots of.</summary>
internal sealed class HeadlessInputSimulator : IInputSimulator
{
    private Vec2 pointer;

    public void SimulatePointer(Vec2 screen)
    {
        pointer = screen;
        Stage.Input.Move(screen);
    }

    public void SimulateButton(bool down)
    {
        if (down) Stage.Input.Press(pointer);
        else Stage.Input.Release(pointer);
    }

    public void SimulateKey(Key key, bool down)
    {
        if (down) Stage.Input.KeyDown(key);
        else Stage.Input.KeyUp(key);
    }

    public void TakeScreenshot(string path) { }
}
