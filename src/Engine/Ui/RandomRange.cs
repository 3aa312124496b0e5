namespace Quillet.Engine;

/// <summary>A range of random values, such as <c>Speed = (200, 400)</c>, or a single number if the value is always the same.</summary>
public readonly record struct RandomRange(float From, float To)
{
    public static implicit operator RandomRange(float all) => new(all, all);
    public static implicit operator RandomRange((float From, float To) range) => new(range.From, range.To);

    internal float Pick(Random random) => From + (To - From) * random.NextSingle();
}
