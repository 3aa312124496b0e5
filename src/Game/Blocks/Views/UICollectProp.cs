namespace Quillet.Game.Blocks;

/// <summary>Shows a counter for each kind of gem that the player must collect.</summary>
public sealed class UICollectProp : TargetView
{
    private readonly List<UICollectItem> counters = [];

    public UICollectProp(GameMode_Journey_CollectProp mode)
    {
        Name = "CollectProp";
        Picture = "ui/bar";
        var row = Add(new Row { Anchor = Engine.Anchor.Fill, Spacing = 14 });
        foreach (var (index, count) in mode.Target.Index())
            if (count > 0) counters.Add(row.Add(new UICollectItem(mode, index)));
        Size = (60 + 132 * counters.Count, 78);
    }

    public bool IsCollecting => counters.Exists(static counter => counter.IsCollecting);

    /// <summary>Returns the counter for a collected gem that will fly there, or null if the player doesn't have to collect this kind.</summary>
    public UICollectItem? ExpectGem(CellAnnexe gem)
    {
        var counter = counters.Find(counter => counter.Gem == gem);
        counter?.ExpectGem();
        return counter;
    }

    public void Highlight() => counters.ForEach(static counter => counter.Highlight());
    public override void Refresh() => counters.ForEach(static counter => counter.Refresh());
}
