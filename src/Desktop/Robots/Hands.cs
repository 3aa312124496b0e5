namespace Quillet.Desktop.Robots;

/// <summary>What a robot moves: the pointer and the keys, of a window or of a stage without one.</summary>
internal interface IHand
{
    void Point(Vec2 screen);
    void Hold(bool down);
    void Key(Key key, bool down);
    /// <summary>Keeps a picture of the next frame.</summary>
    void Shoot(string path);
}

internal sealed class WindowHand(Window window) : IHand
{
    public void Point(Vec2 screen) => window.SimulatePointer(screen);
    public void Hold(bool down) => window.SimulateButton(down);
    public void Key(Key key, bool down) => window.SimulateKey(key, down);
    public void Shoot(string path) => window.TakeScreenshot(path);
}

/// <summary>Tells the input what a window would tell it.</summary>
internal sealed class StageHand : IHand
{
    private Vec2 place;

    public void Point(Vec2 screen) => Stage.Input.Move(place = screen);

    public void Hold(bool down)
    {
        if (down) Stage.Input.Press(place);
        else Stage.Input.Release(place);
    }

    public void Key(Key key, bool down)
    {
        if (down) Stage.Input.KeyDown(key);
        else Stage.Input.KeyUp(key);
    }

    public void Shoot(string path) { }
}
