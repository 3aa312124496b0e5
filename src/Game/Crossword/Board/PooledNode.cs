namespace Quillet.Game;

/// <summary>A node that is only taken from its object pool while it is needed, such as an effect on a cell.</summary>
public sealed class PooledNode(Func<SimpleObjectPool<Node>> getPool)
{
    private Node? node;

    public bool IsInUse => node is not null;

    /// <summary>Returns the node. It is taken from its pool unless it is already in use.</summary>
    public Node Allocate() => node ??= getPool().Allocate();

    /// <summary>Returns the node to its pool. Does nothing if it isn't in use.</summary>
    public void Recycle()
    {
        if (node is null) return;
        node.Rotation = 0;
        getPool().Recycle(node);
        node = null;
    }
}
