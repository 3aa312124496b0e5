using System.ComponentModel;
using System.Globalization;
using System.Reflection;

namespace Quillet.Game;

/// <summary>An option that testers can change. Each option belongs to a property or method of <see cref="SROptions"/>.</summary>
public sealed class Option
{
    private readonly PropertyInfo? property;
    private readonly MethodInfo? method;
    private readonly NumberRangeAttribute? range;
    private readonly int priority;

    private Option(MemberInfo member)
    {
        property = member as PropertyInfo;
        method = member as MethodInfo;
        Name = member.Name;
        Category = member.GetCustomAttribute<CategoryAttribute>()!.Category;
        Title = LanguageManager.Get(member.GetCustomAttribute<DisplayNameAttribute>()?.Name ?? member.Name);
        priority = member.GetCustomAttribute<SortAttribute>()?.SortPriority ?? 0;
        range = member.GetCustomAttribute<NumberRangeAttribute>();
        Step = member.GetCustomAttribute<IncrementAttribute>()?.Increment ?? 1;
    }

    /// <summary>All options, grouped by category. In each group, properties come first, followed by methods.</summary>
    public static IEnumerable<IGrouping<string, Option>> All => typeof(SROptions).GetProperties().Concat<MemberInfo>(typeof(SROptions).GetMethods())
        .Where(static member => member.IsDefined(typeof(CategoryAttribute)))
        .Select(static member => new Option(member))
        .OrderBy(static option => option.priority)
        .GroupBy(static option => option.Category);

    /// <summary>The name of the option's property or method.</summary>
    public string Name { get; }

    public string Title { get; }
    public string Category { get; }
    public double Step { get; }

    public bool IsAction => method is not null;
    public bool CanSet => property?.CanWrite == true;
    public Type Type => property!.PropertyType;
    public bool IsNumber => Type == typeof(int) || Type == typeof(float);

    public object Value => property!.GetValue(SROptions.Current)!;

    public void Run() => method!.Invoke(SROptions.Current, null);

    public void Set(object value) => property!.SetValue(SROptions.Current, value);

    /// <summary>Sets a number. If it is outside the option's range, the nearest allowed number is used.</summary>
    public void SetNumber(double number)
    {
        if (range is not null) number = Math.Clamp(number, range.Min, range.Max);
        if (Type == typeof(int)) number = Math.Clamp(number, int.MinValue, int.MaxValue);
        Set(Convert.ChangeType(number, Type, CultureInfo.InvariantCulture));
    }
}
