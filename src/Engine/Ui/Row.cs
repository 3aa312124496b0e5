namespace Quillet.Engine;

/// <summary>Arranges its children side by side, from the left.</summary>
public class Row : Layout
{
    public float Spacing { get; set; }

    protected override Vec2 Measure()
    {
        // There is one space less than there are children. The loop adds a space for each child, so the sum begins with a negative one.
        var width = -Spacing;
        var height = 0f;
        foreach (var child in ChildList)
        {
            if (!IsArranged(child)) continue;
            var size = GetChildSize(child);
            width = width + size.X + Spacing;
            height = Math.Max(height, size.Y);
        }
        return new(Math.Max(width, 0), height);
    }

    protected override void PlaceChildren(Rect area)
    {
        var x = area.X;
        foreach (var child in ChildList)
        {
            if (!IsArranged(child)) continue;
            var size = GetChildSize(child);
            PlaceAt(child, (x, area.Y + (area.Height - size.Y) * Align.Min.Y), size);
            x += size.X + Spacing;
        }
    }

    protected override void AddToHash(ref HashCode hash) => hash.Add(Spacing);
}
