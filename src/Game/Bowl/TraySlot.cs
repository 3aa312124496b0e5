namespace Quillet.Game.Bowl;

/// <summary>A slot of the tray, with space for one tile.</summary>
public sealed class TraySlot : Panel
{
    private readonly Panel goldenFrame = new("Pair")
    {
        Picture = "ui/box-20", Size = (134, 143), Color = "#ffc02e", Active = false,
        Children = [new Panel { Picture = "ui/box-20", Size = (120, 129), Color = "#d99a4e" }],
    };

    public TraySlot(string name) : base(name)
    {
        Picture = "ui/box-20";
        Size = (132, 141);
        Color = "#8f5a30";
        Add(new Panel { Picture = "ui/box-20", Size = (132, 132), Y = -4, Color = "#a66d3c" });
        Add(goldenFrame);
    }

    /// <summary>Whether the slot has a golden frame. It shows that only one more equal tile is needed.</summary>
    public bool IsHighlighted { get => goldenFrame.Active; set => goldenFrame.Active = value; }
}
