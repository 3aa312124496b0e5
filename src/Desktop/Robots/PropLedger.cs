using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>Keeps track of the props (items such as undo) and coins that the player should have. All numbers are stored by the id of the prop.</summary>
internal sealed class PropLedger
{
    private readonly Dictionary<int, int> expected = CountProps();

    /// <summary>What the player had when <see cref="Remember"/> was last called.</summary>
    private Dictionary<int, int> remembered = [];

    /// <summary>Remembers what the player has now, before a tutorial can give props to the player.</summary>
    public void Remember() => remembered = CountProps();

    /// <summary>Expects everything that the player has received since <see cref="Remember"/> was last called.</summary>
    public void AcceptGifts()
    {
        foreach (var (id, count) in CountProps()) expected[id] += count - remembered.GetValueOrDefault(id, count);
        Remember();
    }

    public void AddRewards(string rewards)
    {
        foreach (var (id, count) in CommonMethod.TryParseStringToRewardItemDataList(rewards))
            if (expected.ContainsKey(id)) expected[id] += count;
    }

    public void PayCoins(int coins) => expected[TileGamePropId.Quillet_Coin] -= coins;

    /// <summary>Returns what is wrong with the player's props, or null if the player has exactly the expected ones.</summary>
    public string? FindError()
    {
        foreach (var (id, count) in CountProps())
            if (count != expected[id]) return $"the player has {count} of the prop {id} instead of {expected[id]}";
        return null;
    }

    private static Dictionary<int, int> CountProps() => TileProp.All.Select(static prop => prop.Id).Append(TileGamePropId.Quillet_Coin)
        .ToDictionary(static id => id, static id => TilePropManager.Instance.GetPropCount(id));
}
