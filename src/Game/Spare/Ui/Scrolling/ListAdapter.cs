namespace Quillet.Game;

/// <summary>Provides the data and the rows of a <see cref="ListView"/>.</summary>
public abstract class ListAdapter
{
    public abstract int GetCount();
    public abstract object GetItem(int position);
    public abstract int GetItemId(int position);

    /// <param name="recycledRow">A row that is no longer visible and can be reused, or null.</param>
    public abstract ListViewItem GetRow(int position, ListViewItem? recycledRow);
}

/// <summary>A row of a <see cref="ListView"/>.</summary>
public class ListViewItem : Component;
