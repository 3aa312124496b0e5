namespace Quillet.Game;

/// <summary>Nodes made from one template, each with the same component, that are hidden while they are free.</summary>
public sealed class MonoPool<T>(Func<T> template, Node? newParent, Node? freeParent, bool autoActive = true) where T : Component
{
    private readonly Queue<T> mQueueObjs = new();

    /// <summary>Those that are handed out.</summary>
    public List<T> ListData { get; } = [];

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
        ListData.Clear();
    }

    private void Free(T one)
    {
        if (autoActive) one.Node.Active = false;
        freeParent?.Add(one.Node);
        mQueueObjs.Enqueue(one);
    }
}
