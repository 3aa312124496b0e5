namespace Quillet.Game;

/// <summary>
/// Stores objects that are no longer used, so that they can be reused instead of creating new ones. The object that was returned first is reused
/// first.
/// </summary>
public sealed class SimpleObjectPool<T>
{
    private readonly Queue<T> freeItems = new();
    private readonly Func<T> create;
    private readonly Action<T>? reset;

    public SimpleObjectPool(Func<T> create, Action<T>? reset = null, int initialCount = 0)
    {
        this.create = create;
        this.reset = reset;
        for (var i = 0; i < initialCount; i++) freeItems.Enqueue(create());
    }

    public T Allocate() => freeItems.TryDequeue(out var free) ? free : create();

    /// <summary>Removes all stored objects from the pool.</summary>
    public void Clear(Action<T>? onRemoved = null)
    {
        while (freeItems.TryDequeue(out var free)) onRemoved?.Invoke(free);
    }

    public bool Recycle(T item)
    {
        reset?.Invoke(item);
        freeItems.Enqueue(item);
        return true;
    }
}
