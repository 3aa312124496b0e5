using System.Data.Common;

namespace Quillet.Service;

internal static class DbParameterExtensions
{
    /// <summary>Adds parameters to a command.</summary>
    /// <param name="createParameter">Creates an empty parameter for the command's database.</param>
    public static void Add(
        this DbParameterCollection collection, ReadOnlySpan<(string Name, string Value)> parameters, Func<DbParameter> createParameter)
    {
        foreach (var (name, value) in parameters)
        {
            var parameter = createParameter();
            parameter.ParameterName = name;
            parameter.Value = value;
            collection.Add(parameter);
        }
    }
}
