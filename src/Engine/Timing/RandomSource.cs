namespace Quillet.Engine;

/// <summary>The one source of chance. The same seed gives the same game.</summary>
public sealed class RandomSource(int? seed = null)
{
    private readonly Random random = seed is { } n ? new Random(n) : new Random();

    /// <summary>0 to 1, both included.</summary>
    public float NextFloat() => random.Next(1 << 24) / (float)((1 << 24) - 1);
    public float Between(float min, float max) => min + (max - min) * NextFloat();
    /// <summary>From min up to, not including, max.</summary>
    public int Between(int min, int max) => max <= min ? min : random.Next(min, max);
    public T Pick<T>(IReadOnlyList<T> from) => from[random.Next(from.Count)];
    public void Shuffle<T>(Span<T> items) => random.Shuffle(items);
}
