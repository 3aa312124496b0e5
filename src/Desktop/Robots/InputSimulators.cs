namespace Quillet.Desktop.Robots;

/// <summary>Simulates the pointer and the keyboard for a robot.</summary>
internal interface IInputSimulator
{
    void SimulatePointer(Vec2 position);
    void SimulateButton(bool isDown);
    void SimulateKey(Key key, bool isDown);

    /// <summary>Saves a picture of the next frame to a file.</summary>
    void TakeScreenshot(string path);
}

internal sealed class WindowInputSimulator(Window window) : IInputSimulator
{
    public void SimulatePointer(Vec2 position) => window.SimulatedInput.MovePointer(position);
    public void SimulateButton(bool isDown) => window.SimulatedInput.SetButton(isDown);
    public void SimulateKey(Key key, bool isDown) => window.SimulatedInput.SetKey(key, isDown);
    public void TakeScreenshot(string path) => window.TakeScreenshot(path);
}

/// <summary>Simulates input for a game that runs without a window, so screenshots aren't possible.</summary>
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
