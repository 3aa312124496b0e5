namespace Quillet.Game;

/// <summary>Lists all worlds of the map, the newest first, with the player's progress in each.</summary>
public sealed class WorldsPanel() : CardPanel("Worlds", Theme.Blue)
{
    public static Node Create() => new WorldsPanel().CreateNode();

    protected override void OnCreate()
    {
        var map = Data.MapData!;
        for (var i = map.WorldCount - 1; i >= 0; i--) Card.Rows.Add(WorldsInfoCard.Create(map.MapWroldArray[i], i));
    }

    /// <summary>Scrolls to the world that the player has reached.</summary>
    protected override void OnStart()
    {
        var rows = Card.Rows.Children;
        var current = rows.FirstOrDefault(static row => row.Get<WorldsInfoCard>() is { IsUnlocked: true }) ?? rows[^1];
        (Card.Rows.Parent as Scroller)?.ScrollTo(current);
    }
}
