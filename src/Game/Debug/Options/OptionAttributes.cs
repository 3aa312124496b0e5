namespace Quillet.Game;

/// <summary>The key of the name under which the page shows an option. Without it that is the property's own.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Method)]
public sealed class DisplayNameAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>Options with a lower number stand further up in their category.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Method)]
public sealed class SortAttribute(int priority) : Attribute
{
    public int SortPriority => priority;
}

/// <summary>The page sets no number outside of it.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class NumberRangeAttribute(double min, double max) : Attribute
{
    public double Min => min;
    public double Max => max;
}

/// <summary>By how much one press changes a number.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class IncrementAttribute(double increment) : Attribute
{
    public double Increment => increment;
}
