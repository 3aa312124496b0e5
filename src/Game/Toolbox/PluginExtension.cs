using System.Runtime.InteropServices;

namespace Quillet.Game;

/// <summary>Puts lists into a random order.</summary>
public static partial class PluginExtension
{
    /// <summary>Puts the items of a list into a random order. The same seed always leads to the same order.</summary>
    public static void Shuffle<T>(this List<T> list, int? seed = null)
    {
        var items = CollectionsMarshal.AsSpan(list);
        if (seed is { } fixedSeed) new Random(fixedSeed).Shuffle(items);
        else Stage.Random.Shuffle(items);
    }
}
