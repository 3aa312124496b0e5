/*
 * Reuses objects through queues, and calls a factory only when the queue is empty or to fill it in
 * advance. SimpleObjectPool resets an object as it comes back and doesn't track those in use.
 * MonoPool lists the components in use in ListData, and freeing moves them from there to its
 * queue.
 */
namespace Quillet.Game;

/// <summary>Objects that are handed out, given back and handed out again, the one longest free first.</summary>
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

    public int CurCount => mCacheQueue.Count;

    public T Allocate() => mCacheQueue.TryDequeue(out var free) ? free : mFactoryMethod();

    /// <summary>Forgets the free ones.</summary>
    public void Clear(Action<T>? onClearItem = null)
    {
        while (mCacheQueue.TryDequeue(out var free)) onClearItem?.Invoke(free);
    }

    /// <summary>
    /// Give an object back only once per use, because a second entry in the queue would hand it to
    /// two users.
    /// </summary>
    public bool Recycle(T obj)
    {
        mResetMethod?.Invoke(obj);
        mCacheQueue.Enqueue(obj);
        return true;
    }
}

/// <summary>Nodes made from one template, each with the same component, that are hidden while they are free.</summary>
public sealed class MonoPool<T>(Func<T> template, Node? newParent, Node? freeParent, bool autoActive = true) where T : Component
{
    private readonly Queue<T> mQueueObjs = new();

    /// <summary>Those that are handed out.</summary>
    public List<T> ListData { get; } = [];

    /// <summary>
    /// A reused node moves to the parent only if the pool also has a free parent; otherwise it
    /// keeps its old parent and position.
    /// </summary>
    public T GetOne(Node? parent = null)
    {
        parent ??= newParent;
        if (!mQueueObjs.TryDequeue(out var one))
        {
            one = template();
            parent?.Add(one.Node);
        }
        else if (parent is not null && freeParent is not null)
        {
            parent.Add(one.Node);
            one.Node.LocalPosition = Vec2.Zero;
        }
        if (autoActive) one.Node.Active = true;
        ListData.Add(one);
        return one;
    }

    public void FreeOne(T one)
    {
        // Only a component in use is freed, so a second call can't queue it twice.
        if (ListData.Remove(one)) Free(one);
    }

    public void FreeAll(bool destroy)
    {
        if (destroy)
        {
            foreach (var one in ListData.Concat(mQueueObjs)) one.Node.Destroy();
            mQueueObjs.Clear();
        }
        else ListData.ForEach(Free);
        // Free doesn't touch ListData, which would break the loop above, so the list is emptied
        // here.
        ListData.Clear();
    }

    private void Free(T one)
    {
        if (autoActive) one.Node.Active = false;
        freeParent?.Add(one.Node);
        mQueueObjs.Enqueue(one);
    }
}
