namespace Quillet.Engine;

/// <summary>Something that a coroutine can wait for, with <see cref="Wait.For(IWaitable)"/>.</summary>
public interface IWaitable
{
    bool IsDone { get; }
}
