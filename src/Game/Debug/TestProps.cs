using System.Globalization;

namespace Quillet.Game;

/// <summary>Gives whoever makes or tests the puzzle games the props that they need.</summary>
public static class TestProps
{
    /// <summary>"3" for three of each, or exact numbers by the ids of <see cref="TileGamePropId"/>: "19001:0,19003:5". None for anything else.</summary>
    public static IReadOnlyDictionary<int, int>? Parse(string text)
    {
        if (TryCount(text, out var each)) return TileProp.All.ToDictionary(static prop => prop.Id, _ => each);
        var counts = new Dictionary<int, int>();
        foreach (var piece in text.Split(','))
        {
            if (piece.Split(':') is not [var id, var number] || !TryCount(id, out var prop) || !TryCount(number, out var count)) return null;
            if (prop != TileGamePropId.TILE_HEART_ID && TileProp.Find(prop) is null) return null;
            counts[prop] = count;
        }
        return counts;
    }

    /// <summary>As soon as there is a player.</summary>
    public static IEnumerator<Wait> Give(IReadOnlyDictionary<int, int> counts)
    {
        yield return Wait.Until(static () => AppSDK.IsInitialized);
        foreach (var (id, count) in counts)
        {
            if (TileProp.Find(id) is { } prop) prop.Count = count;
            else HeartManager.Instance.SetCount(count);
        }
    }

    private static bool TryCount(string text, out int count) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out count);
}
