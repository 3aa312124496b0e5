namespace Quillet.Engine;

/// <summary>Draws the world as the cameras see it.</summary>
public static class Renderer
{
    public static void Draw() { }
    public static void Capture(string path) { }
}
