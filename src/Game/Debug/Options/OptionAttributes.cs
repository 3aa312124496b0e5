namespace Quillet.Game;

/// <summary>The key of an option's title. An option without this attribute shows the name of its property or method.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Method)]
public sealed class DisplayNameAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>The position of an option within its category. Options with lower numbers come first.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Method)]
public sealed class SortAttribute(int priority) : Attribute
{
    public int SortPriority => priority;
}

/// <summary>The smallest and the largest number that testers can set for an option.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class NumberRangeAttribute(double min, double max) : Attribute
{
    public double Min => min;
    public double Max => max;
}

/// <summary>By how much one click on an arrow changes an option's number.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class IncrementAttribute(double increment) : Attribute
{
    public double Increment => increment;
}
