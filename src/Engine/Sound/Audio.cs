namespace Quillet.Engine;

public sealed class Audio(bool enabled) : IDisposable
{
    public bool Silent => !enabled;
    public void Step(float seconds) { }
    public void Dispose() { }
}
