namespace Quillet.Desktop.Robots;

/// <summary>What a robot moves: the pointer and the keys, of a window or of a stage without one.</summary>
internal interface IInputSimulator
{
    void SimulatePointer(Vec2 screen);
    void SimulateButton(bool down);
    void SimulateKey(Key key, bool down);
    /// <summary>Keeps a picture of the next frame.</summary>
    void TakeScreenshot(string path);
}

internal sealed class WindowInputSimulator(Window window) : IInputSimulator
{
    public void SimulatePointer(Vec2 screen) => window.SimulatePointer(screen);
    public void SimulateButton(bool down) => window.SimulateButton(down);
    public void SimulateKey(Key key, bool down) => window.SimulateKey(key, down);
    public void TakeScreenshot(string path) => window.TakeScreenshot(path);
}

/// <summary>Tells the input what a window would tell it.</summary>
internal sealed class HeadlessInputSimulator : IInputSimulator
{
    private Vec2 place;

    public void SimulatePointer(Vec2 screen) => Stage.Input.Move(place = screen);

    public void SimulateButton(bool down)
    {
        if (down) Stage.Input.Press(place);
        else Stage.Input.Release(place);
    }

    public void SimulateKey(Key key, bool down)
    {
        if (down) Stage.Input.KeyDown(key);
        else Stage.Input.KeyUp(key);
    }

    public void TakeScreenshot(string path) { }
}
