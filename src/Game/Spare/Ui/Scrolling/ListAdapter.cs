namespace Quillet.Game;

/// <summary>Stands between data and the list that shows them.</summary>
public abstract class ListAdapter
{
    public abstract int GetCount();
    public abstract object GetItem(int position);
    public abstract int GetItemId(int position);

    /// <param name="convertView">A row that left the list and can be used again, if there is one.</param>
    public abstract ListViewItem GetItemView(int position, ListViewItem? convertView);
}

/// <summary>A row of such a list.</summary>
public class ListViewItem : Component;
