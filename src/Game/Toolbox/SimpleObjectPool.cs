namespace Quillet.Game;

/// <summary>An object pool. Objects that were returned first are reused first.</summary>
public sealed class SimpleObjectPool<T>
{
    private readonly Queue<T> mCacheQueue = new();
    private readonly Func<T> mFactoryMethod;
    private readonly Action<T>? mResetMethod;

    public SimpleObjectPool(Func<T> factoryMethod, Action<T>? resetMethod = null, int initCount = 0)
    {
        mFactoryMethod = factoryMethod;
        mResetMethod = resetMethod;
        for (var i = 0; i < initCount; i++) mCacheQueue.Enqueue(factoryMethod());
    }

    public int FreeCount => mCacheQueue.Count;

    public T Allocate() => mCacheQueue.TryDequeue(out var free) ? free : mFactoryMethod();

    /// <summary>Removes all free objects from the pool.</summary>
    public void Clear(Action<T>? onClearItem = null)
    {
        while (mCacheQueue.TryDequeue(out var free)) onClearItem?.Invoke(free);
    }

    public bool Recycle(T obj)
    {
        mResetMethod?.Invoke(obj);
        mCacheQueue.Enqueue(obj);
        return true;
    }
}
