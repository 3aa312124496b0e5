namespace Quillet.Engine;

/// <summary>The game's only source of random numbers. The same seed always gives the same numbers.</summary>
public sealed class RandomSource(int? seed = null)
{
    private readonly Random random = seed is { } value ? new Random(value) : new Random();

    /// <summary>Returns a number from 0 to 1, both included.</summary>
    public float NextFloat() => random.Next(1 << 24) / (float)((1 << 24) - 1);

    /// <summary>Returns a number from min to max, both included.</summary>
    public float Between(float min, float max) => min + (max - min) * NextFloat();

    /// <summary>Returns a number from min up to, but not including, max.</summary>
    public int Between(int min, int max) => max <= min ? min : random.Next(min, max);

    public T Pick<T>(IReadOnlyList<T> from) => from[random.Next(from.Count)];
    public void Shuffle<T>(Span<T> items) => random.Shuffle(items);
}
