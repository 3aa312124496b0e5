using Quillet.Bench;
using Quillet.Desktop;

if (args is ["empty-window"])
{
    FirstFrame.ShowEmptyWindow();
    return;
}

if (args is ["bowls"])
{
    Bowls.Measure();
    return;
}

if (args is ["empty-endpoint", var port])
{
    Serving.ServeNothing(port);
    return;
}

if (args is ["butterflies"])
{
    Butterflies.Measure();
    return;
}

if (args is ["playing"])
{
    Playing.Measure();
    return;
}

if (args is ["map"])
{
    VirtualScreen.StartIfNeeded(lasting: true);
    Map.Measure();
    return;
}

if (args is ["resting"])
{
    Resting.Measure();
    return;
}

Log.Written += (level, text, error) =>
{
    if (level == LogLevel.Error) Console.Error.WriteLine($"{text}\n{error}");
};
if (args is ["tiles"])
{
    Tiles.Measure();
    return;
}
if (args is ["rankings"])
{
    Rankings.Measure();
    return;
}
if (args is ["friends"])
{
    Friends.Measure();
    return;
}

VirtualScreen.StartIfNeeded(lasting: true);
FirstFrame.Measure();
Drawing.Measure();
Services.Measure();
Playing.Measure();
NextLevel.Measure();
Blocks.Measure();
Butterflies.Measure();
Bowls.Measure();
Tiles.Measure();
Map.Measure();
Friends.Measure();
Rankings.Measure();
Resting.Measure();
Serving.Measure();
