namespace Quillet.Engine;

public sealed class Store(string folder) : IDisposable
{
    public string Folder => folder;
    public void EndFrame() { }
    public void Dispose() { }
}
