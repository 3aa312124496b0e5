using System.Globalization;
using System.Reflection;

namespace Quillet.Game;

/// <summary>Base class for configuration tables. A table is a list of rows.</summary>
public abstract class BaseSheet<T>
{
    public List<T> dataList = [];
}

/// <summary>Base class for the rows of a configuration table. Each public field is a column.</summary>
public abstract class SheetRow
{
    private FieldInfo[] Columns => GetType().GetFields();

    public int GetColumnsCount() => Columns.Length;

    /// <summary>Sets each field to the value of the column with the same name.</summary>
    public void Init(IReadOnlyDictionary<string, object> row)
    {
        foreach (var column in Columns) column.SetValue(this, Convert.ChangeType(row[column.Name], column.FieldType, CultureInfo.InvariantCulture));
    }

    public override string ToString() => string.Join(',', Columns.Select(column => $"{column.Name}={column.GetValue(this)}"));
}
