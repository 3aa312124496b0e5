namespace Quillet.Game;

/// <summary>A table: its rows, in their order.</summary>
public abstract class BaseSheet<T>
{
    public List<T> dataList = [];
}
