using System.Globalization;

namespace Quillet.Game;

/// <summary>Gives the player props (items such as undo or shuffle) for testing the puzzle games.</summary>
public static class TestProps
{
    /// <summary>
    /// Reads how many props the player gets: "3" for three of each kind, or "19001:0,19003:5" for certain ids of <see cref="TileGamePropId"/>.
    /// Returns null if the text has another format.
    /// </summary>
    public static IReadOnlyDictionary<int, int>? Parse(string text)
    {
        if (TryParseCount(text, out var countOfEach)) return TileProp.All.ToDictionary(static prop => prop.Id, _ => countOfEach);
        var counts = new Dictionary<int, int>();
        foreach (var entry in text.Split(','))
        {
            if (entry.Split(':') is not [var id, var number]) return null;
            if (!TryParseCount(id, out var propId) || !TryParseCount(number, out var count)) return null;
            if (propId != TileGamePropId.TILE_HEART_ID && TileProp.Find(propId) is null) return null;
            counts[propId] = count;
        }
        return counts;
    }

    /// <summary>Waits until the player's data is loaded, and then sets how many props the player has.</summary>
    public static IEnumerator<Wait> Give(IReadOnlyDictionary<int, int> counts)
    {
        yield return Wait.Until(static () => AppSDK.IsInitialized);
        foreach (var (id, count) in counts)
        {
            if (TileProp.Find(id) is { } prop) prop.Count = count;
            else HeartManager.Instance.SetCount(count);
        }
    }

    private static bool TryParseCount(string text, out int count) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out count);
}
