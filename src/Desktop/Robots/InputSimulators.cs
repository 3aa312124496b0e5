namespace Quillet.Desktop.Robots;

/// <summary>The pointer and the keys that a robot uses, with or without a window.</summary>
internal interface IInputSimulator
{
    void SimulatePointer(Vec2 position);
    void SimulateButton(bool isDown);
    void SimulateKey(Key key, bool isDown);

    /// <summary>Saves a screenshot of the next frame.</summary>
    void TakeScreenshot(string path);
}

internal sealed class WindowInputSimulator(Window window) : IInputSimulator
{
    public void SimulatePointer(Vec2 position) => window.SimulatePointer(position);
    public void SimulateButton(bool isDown) => window.SimulateButton(isDown);
    public void SimulateKey(Key key, bool isDown) => window.SimulateKey(key, isDown);
    public void TakeScreenshot(string path) => window.TakeScreenshot(path);
}

/// <summary>Passes events to the stage's input without a window. There is nothing to take screenshots of.</summary>
internal sealed class HeadlessInputSimulator : IInputSimulator
{
    private Vec2 pointer;

    public void SimulatePointer(Vec2 position)
    {
        pointer = position;
        Stage.Input.Move(position);
    }

    public void SimulateButton(bool isDown)
    {
        if (isDown) Stage.Input.Press(pointer);
        else Stage.Input.Release(pointer);
    }

    public void SimulateKey(Key key, bool isDown)
    {
        if (isDown) Stage.Input.KeyDown(key);
        else Stage.Input.KeyUp(key);
    }

    public void TakeScreenshot(string path) { }
}
