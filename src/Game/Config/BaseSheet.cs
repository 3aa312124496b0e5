using System.Globalization;
using System.Reflection;

namespace Quillet.Game;

/// <summary>A table with its rows in their order.</summary>
public abstract class BaseSheet<T>
{
    public List<T> dataList = [];
}

/// <summary>Base class for rows of a table. The public fields are the columns, in their order.</summary>
public abstract class SheetRow
{
    private FieldInfo[] Columns => GetType().GetFields();

    public int GetColumnsCount() => Columns.Length;

    /// <summary>Sets all fields from the values of a row, by the names of the columns.</summary>
    public void Init(IReadOnlyDictionary<string, object> row)
    {
        foreach (var column in Columns) column.SetValue(this, Convert.ChangeType(row[column.Name], column.FieldType, CultureInfo.InvariantCulture));
    }

    public override string ToString() => string.Join(',', Columns.Select(column => $"{column.Name}={column.GetValue(this)}"));
}
