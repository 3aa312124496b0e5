namespace Quillet.Game;

/// <summary>What a lesson says: a card that can point at something, with a button if the player has to confirm it.</summary>
public sealed class GuideBoard : Column
{
    private const float Shadow = 20, TipHeight = 24, Edge = 18;

    private readonly Panel tip = new("Tip") { Picture = "ui/tooltip-tip", Size = (46, TipHeight + 2), Color = Theme.Cream, OutOfLayout = true, Active = false };
    private Action? follow;

    /// <param name="confirms">Whether it stays until the player has pressed a button.</param>
    /// <param name="rows">What stands below the text.</param>
    public GuideBoard(string text, bool confirms = true, params ReadOnlySpan<Node> rows)
    {
        (Name, Picture, Width, FitHeight, Spacing, Touchable) = ("Board", "ui/card-plain", 620, true, 20, true);
        Padding = (Shadow + 24, Shadow + 26);
        Text = Add(new Paragraph(text) { Name = "Text_Des", Width = 520 });
        foreach (var row in rows) Add(row);
        if (confirms) Add(new Button(Theme.Green, "Got it", Theme.Heading) { Name = "GotIt", Size = (270, 100), Components = [new GotItButton()] });
        Add(tip);
        Add<Animator>()
            .Add("show", () => new Sequence(this)
                .Insert(0, () => (Scale, Alpha) = ((0.8f, 0.8f), 0))
                .Insert(0, this.FadeTo(1, 0.15f))
                .Insert(0, this.ScaleTo(1, 0.3f).Ease(Ease.BackOut)))
            .Add("close", () => new Sequence(this).Insert(0, this.FadeTo(0, 0.15f)));
        AddComponent(new LateUpdateCallback(() => follow?.Invoke()));
    }

    public Label Text { get; }

    /// <summary>Stands above or below something and points at it, always inside the window, wherever that goes.</summary>
    /// <param name="below">Left out, it is where there is more room; it is also where the other side has too little.</param>
    public void PointAt(Node target, float gap = 14, bool? below = null)
    {
        Stand(target, gap, below);
        var seen = Look();
        follow = () =>
        {
            if (!target.ActiveInHierarchy || Look() == seen) return;
            seen = Look();
            Stand(target, gap, below);
        };

        // What only gives in under the pointer leaves it where it is.
        (Rect, Vec2, Vec2) Look() => (Parent!.Rect, Parent.ToLocal(target.ToWorld(target.Rect.Center)), target.RealSize);
    }

    private void Stand(Node target, float gap, bool? below)
    {
        var room = Parent!.Rect;
        var corner = Parent.ToLocal(target.ToWorld(target.Rect.Min));
        var other = Parent.ToLocal(target.ToWorld(target.Rect.Max));
        Arrange();
        var needed = gap + TipHeight + RealSize.Y - Shadow * 2 + Edge;
        var (roomAbove, roomBelow) = (room.Max.Y - other.Y, corner.Y - room.Min.Y);
        var center = (corner + other) / 2;
        var above = below is { } isBelow && (isBelow ? roomBelow : roomAbove) >= needed ? !isBelow : roomAbove > roomBelow;
        var free = Math.Max(room.Width / 2 - Width / 2 + Shadow - Edge, 0);
        var side = above ? 1 : -1;
        var edge = above ? other.Y : corner.Y;
        var x = Math.Clamp(center.X, room.Center.X - free, room.Center.X + free);
        var high = Math.Max(room.Height / 2 - RealSize.Y / 2 + Shadow - Edge, 0);
        LocalPosition = (x, Math.Clamp(edge + side * (gap + TipHeight + RealSize.Y / 2 - Shadow), room.Center.Y - high, room.Center.Y + high));

        tip.Active = true;
        tip.Rotation = above ? 0 : 180;
        var reach = Width / 2 - Shadow - 60;
        tip.Position = (Math.Clamp(center.X - x, -reach, reach), -side * (RealSize.Y / 2 - Shadow + TipHeight / 2 - 1));
    }
}
