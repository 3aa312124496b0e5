namespace Quillet.Engine;

public sealed class Web(Action<Action> post) : IDisposable
{
    public Action<Action> Post => post;
    public void Dispose() { }
}
