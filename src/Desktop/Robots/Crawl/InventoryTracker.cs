using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>Records how a click changes what the player owns: coins, props (items such as undo), hearts and lives.</summary>
internal sealed class InventoryTracker
{
    private static readonly Item[] Items =
    [
        new("coins", static () => Player.CurrencyData.CurrentBalance + Player.CurrencyData.PendingBalance),
        .. Enum.GetValues<PropType>().Select(static kind => new Item($"{kind}", () => Player.SkillData[kind].Count)),
        new("hearts", static () => HeartManager.Instance.Count, IsConsumable: true),
        new("lives of the gardens", static () => Player.PlayerData.LifeCount, IsConsumable: true),
        new("lives of the nights", static () => Player.PlayerData.HalloweenLifeCount, IsConsumable: true),
        .. TileProp.All.Select(static prop => new Item(prop.VideoReportName, () => prop.Count, IsConsumable: true)),
    ];

    private readonly int[] counts = [.. Items.Select(static item => item.GetCount())];
    private readonly List<(Item Item, int Change)> changes = [];

    public bool HasChanges => changes.Count > 0;

    private static DataManager Player => AppFacade.Instance.GetDataManager;

    /// <summary>Records what has changed since the last frame. Must be called in each frame.</summary>
    public void Update()
    {
        for (var i = 0; i < Items.Length; i++)
        {
            var count = Items[i].GetCount();
            if (count != counts[i]) changes.Add((Items[i], count - counts[i]));
            counts[i] = count;
        }
    }

    /// <summary>
    /// Returns changes that happened several times by the same amount, such as two equal payments. They suggest that the game has handled one click
    /// twice.
    /// </summary>
    public IEnumerable<string> GetRepeatedChanges()
    {
        foreach (var ((item, change), count) in changes.CountBy(static change => change))
            if (count > 1) yield return $"{Math.Abs(change)} {item.Name} {(change < 0 ? "went" : "came")} {count} times";
    }

    /// <summary>
    /// Returns what the player has paid without receiving anything in return. Items such as undo don't count as payments: using one has an effect,
    /// even if it only shows something for a while.
    /// </summary>
    public IEnumerable<string> GetWastedPayments()
    {
        var hasReceivedAnything = changes.Exists(static change => change.Change > 0);
        if (hasReceivedAnything) return [];
        return from change in changes where !change.Item.IsConsumable select $"{-change.Change} {change.Item.Name}";
    }

    public override string ToString() => string.Join(", ", changes.Select(static change => $"{change.Change:+0;-0} {change.Item.Name}"));

    /// <summary>
    /// Gives the player enough coins and items to pay for everything, but less than the maximum, so that rewards can still be added.
    /// </summary>
    public static void FillInventory()
    {
        if (Player.CurrencyData.CurrentBalance < 5000) Player.CurrencyData.SetBalance(10_000);
        foreach (var kind in Enum.GetValues<PropType>()) Player.SkillData[kind].Count = Math.Max(Player.SkillData[kind].Count, 4);
        foreach (var prop in TileProp.All) prop.Count = Math.Max(prop.Count, 4);
        // Keep hearts and lives below their maximum, because the player can't receive more at the maximum.
        if (HeartManager.Instance.Count is < 2 or HeartManager.maxCount) HeartManager.Instance.SetCount(HeartManager.maxCount - 1);
        if (Player.PlayerData.LifeCount < 2) Player.PlayerData.LifeCount = Const.LifeMaxCount - 1;
        if (Player.PlayerData.HalloweenLifeCount < 2) Player.PlayerData.HalloweenLifeCount = Const.LifeMaxCount - 1;
    }

    /// <summary>Takes all coins, props, hearts and lives from the player.</summary>
    public static void EmptyInventory()
    {
        Player.CurrencyData.ReplaceBalance(0);
        foreach (var kind in Enum.GetValues<PropType>()) Player.SkillData[kind].Count = 0;
        foreach (var prop in TileProp.All) prop.Count = 0;
        HeartManager.Instance.SetCount(0);
        Player.PlayerData.HalloweenLifeCount = 0;
        Player.PlayerData.LifeCount = 0;
    }

    /// <param name="IsConsumable">
    /// Whether using the item has an effect of its own, as with undo. The player may use it up without receiving anything else in return.
    /// </param>
    private sealed record Item(string Name, Func<int> GetCount, bool IsConsumable = false);
}
