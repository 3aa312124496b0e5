namespace Quillet.Game;

/// <summary>A pool of nodes with the same component.</summary>
/// <param name="template">Creates a new node.</param>
/// <param name="newParent">The default parent of nodes in use.</param>
/// <param name="freeParent">The parent of free nodes. If null, they keep their parent.</param>
/// <param name="autoActive">Whether free nodes are hidden.</param>
public sealed class MonoPool<T>(Func<T> template, Node? newParent, Node? freeParent, bool autoActive = true) where T : Component
{
    private readonly Queue<T> mQueueObjs = new();

    /// <summary>The components in use.</summary>
    public List<T> ListData { get; } = [];

    public T GetOne(Node? parent = null)
    {
        parent ??= newParent;
        if (!mQueueObjs.TryDequeue(out var item))
        {
            item = template();
            parent?.Add(item.Node);
        }
        else if (parent is not null && freeParent is not null)
        {
            parent.Add(item.Node);
            item.Node.LocalPosition = Vec2.Zero;
        }
        if (autoActive) item.Node.Active = true;
        ListData.Add(item);
        return item;
    }

    public void FreeOne(T item)
    {
        if (ListData.Remove(item)) Free(item);
    }

    public void FreeAll(bool destroy)
    {
        if (destroy)
        {
            foreach (var item in ListData.Concat(mQueueObjs)) item.Node.Destroy();
            mQueueObjs.Clear();
        }
        else ListData.ForEach(Free);
        ListData.Clear();
    }

    private void Free(T item)
    {
        if (autoActive) item.Node.Active = false;
        freeParent?.Add(item.Node);
        mQueueObjs.Enqueue(item);
    }
}
