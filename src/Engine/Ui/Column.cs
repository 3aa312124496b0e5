namespace Quillet.Engine;

/// <summary>Arranges its children below each other, from the top.</summary>
public class Column : Layout
{
    public float Spacing { get; set; }

    protected override Vec2 Measure()
    {
        var width = 0f;
        // There is one space less than there are children. The loop adds a space for each child, so the sum begins with a negative one.
        var height = -Spacing;
        foreach (var child in ChildList)
        {
            if (!IsArranged(child)) continue;
            var size = GetChildSize(child);
            width = Math.Max(width, size.X);
            height = height + size.Y + Spacing;
        }
        return new(width, Math.Max(height, 0));
    }

    protected override void PlaceChildren(Rect area)
    {
        var y = area.Max.Y;
        foreach (var child in ChildList)
        {
            if (!IsArranged(child)) continue;
            var size = GetChildSize(child);
            y -= size.Y;
            PlaceAt(child, (area.X + (area.Width - size.X) * Align.Min.X, y), size);
            y -= Spacing;
        }
    }

    protected override void AddToHash(ref HashCode hash) => hash.Add(Spacing);
}
