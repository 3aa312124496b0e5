using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>All that a click can take from a player or bring, looked at frame by frame.</summary>
internal sealed class InventoryTracker
{
    private static readonly (string Name, Func<int> Count)[] things =
    [
        ("coins", static () => Player.CurrencyData.CurrentBalance + Player.CurrencyData.PendingBalance),
        .. Enum.GetValues<PropType>().Select(static kind => ($"{kind}", (Func<int>)(() => Player.SkillData[kind].Count))),
        ("hearts", static () => HeartManager.Instance.Count),
        ("lives of the gardens", static () => Player.PlayerData.LifeCount),
        ("lives of the nights", static () => Player.PlayerData.HalloweenLifeCount),
        .. TileProp.All.Select(static prop => (prop.VideoReportName, (Func<int>)(() => prop.Count))),
    ];

    private static readonly HashSet<string> props = [
        .. TileProp.All.Select(static prop => prop.VideoReportName), "hearts", "lives of the gardens", "lives of the nights",
    ];

    private readonly int[] last = [.. things.Select(static thing => thing.Count())];
    private readonly List<(string Name, int Change)> changes = [];

    private static DataManager Player => AppFacade.Instance.GetDataManager;

    /// <summary>To be called in each frame.</summary>
    public void Update()
    {
        for (var i = 0; i < things.Length; i++)
        {
            var now = things[i].Count();
            if (now != last[i]) changes.Add((things[i].Name, now - last[i]));
            last[i] = now;
        }
    }

    /// <summary>What went or came twice in the same amount, as it does when one wish is heard twice.</summary>
    public IEnumerable<string> GetRepeatedChanges() => changes.GroupBy(static change => change).Where(static same => same.Count() > 1)
        .Select(static same => $"{Math.Abs(same.Key.Change)} {same.Key.Name} {(same.Key.Change < 0 ? "went" : "came")} {same.Count()} times");

    /// <summary>What was paid while nothing else came. The props of the puzzle games may only show something for a while.</summary>
    public IEnumerable<string> GetWastedPayments() => changes.Exists(static change => change.Change > 0)
        ? []
        : changes.Where(static change => !props.Contains(change.Name)).Select(static change => $"{-change.Change} {change.Name}");

    public override string ToString() => string.Join(", ", changes.Select(static change => $"{change.Change:+0;-0} {change.Name}"));

    /// <summary>As somebody who can pay for all that is offered, and has a use for it.</summary>
    public static void FillInventory()
    {
        if (Player.CurrencyData.CurrentBalance < 5000) Player.CurrencyData.SetBalance(10_000);
        foreach (var kind in Enum.GetValues<PropType>()) Player.SkillData[kind].Count = Math.Max(Player.SkillData[kind].Count, 4);
        foreach (var prop in TileProp.All) prop.Count = Math.Max(prop.Count, 4);
        // Of those there can be too many to get another one.
        if (HeartManager.Instance.Count is < 2 or HeartManager.maxCount) HeartManager.Instance.SetCount(HeartManager.maxCount - 1);
        if (Player.PlayerData.LifeCount < 2) Player.PlayerData.LifeCount = Const.LifeMaxCount - 1;
        if (Player.PlayerData.HalloweenLifeCount < 2) Player.PlayerData.HalloweenLifeCount = Const.LifeMaxCount - 1;
    }

    /// <summary>As somebody who has used up all of it.</summary>
    public static void EmptyInventory()
    {
        Player.CurrencyData.ReplaceBalance(0);
        foreach (var kind in Enum.GetValues<PropType>()) Player.SkillData[kind].Count = 0;
        foreach (var prop in TileProp.All) prop.Count = 0;
        HeartManager.Instance.SetCount(0);
        Player.PlayerData.LifeCount = Player.PlayerData.HalloweenLifeCount = 0;
    }
}
