namespace Quillet.Game;

/// <summary>A pool of nodes with the same component.</summary>
/// <param name="createItem">Creates a new node.</param>
/// <param name="activeParent">The default parent of nodes in use.</param>
/// <param name="freeParent">The parent of free nodes. If null, they keep their parent.</param>
/// <param name="hidesFreeItems">Whether free nodes are hidden.</param>
public sealed class MonoPool<T>(Func<T> createItem, Node? activeParent, Node? freeParent, bool hidesFreeItems = true) where T : Component
{
    private readonly Queue<T> freeItems = new();

    /// <summary>The components in use.</summary>
    public List<T> ActiveItems { get; } = [];

    public T Get(Node? parent = null)
    {
        parent ??= activeParent;
        if (!freeItems.TryDequeue(out var item))
        {
            item = createItem();
            parent?.Add(item.Node);
        }
        else if (parent is not null && freeParent is not null)
        {
            parent.Add(item.Node);
            item.Node.LocalPosition = Vec2.Zero;
        }
        if (hidesFreeItems) item.Node.Active = true;
        ActiveItems.Add(item);
        return item;
    }

    public void Release(T item)
    {
        if (ActiveItems.Remove(item)) MakeFree(item);
    }

    public void ReleaseAll(bool destroy)
    {
        if (destroy)
        {
            foreach (var item in ActiveItems.Concat(freeItems)) item.Node.Destroy();
            freeItems.Clear();
        }
        else ActiveItems.ForEach(MakeFree);
        ActiveItems.Clear();
    }

    private void MakeFree(T item)
    {
        if (hidesFreeItems) item.Node.Active = false;
        freeParent?.Add(item.Node);
        freeItems.Enqueue(item);
    }
}
