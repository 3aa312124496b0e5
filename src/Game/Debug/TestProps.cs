using System.Globalization;

namespace Quillet.Game;

/// <summary>Gives the player props of the puzzle games, such as undo or shuffle. For those who create or test these games.</summary>
public static class TestProps
{
    /// <summary>
    /// Parses how many props of each kind the player gets: "3" for three of every kind, or "19001:0,19003:5" for certain ids of
    /// <see cref="TileGamePropId"/>. Returns null if the text has another format.
    /// </summary>
    public static IReadOnlyDictionary<int, int>? Parse(string text)
    {
        if (TryParseCount(text, out var countOfEach)) return TileProp.All.ToDictionary(static prop => prop.Id, _ => countOfEach);
        var counts = new Dictionary<int, int>();
        foreach (var entry in text.Split(','))
        {
            if (entry.Split(':') is not [var id, var number] || !TryParseCount(id, out var propId) || !TryParseCount(number, out var count)) return null;
            if (propId != TileGamePropId.TILE_HEART_ID && TileProp.Find(propId) is null) return null;
            counts[propId] = count;
        }
        return counts;
    }

    /// <summary>Sets how many props the player has, as soon as the player's data has been loaded.</summary>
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
