namespace Quillet.Engine;

/// <summary>Children side by side, from the left.</summary>
public class Row : Layout
{
    public float Spacing { get; set; }

    protected override Vec2 Measure()
    {
        var (width, height) = (-Spacing, 0f);
        foreach (var child in ChildList)
        {
            if (!TakesRoom(child)) continue;
            var size = GetChildSize(child);
            (width, height) = (width + size.X + Spacing, Math.Max(height, size.Y));
        }
        return new(Math.Max(width, 0), height);
    }

    protected override void PlaceAll(Rect into)
    {
        var x = into.X;
        foreach (var child in ChildList)
        {
            if (!TakesRoom(child)) continue;
            var size = GetChildSize(child);
            PlaceAt(child, (x, into.Y + (into.Height - size.Y) * Align.Min.Y), size);
            x += size.X + Spacing;
        }
    }

    protected override void AddToHash(ref HashCode hash) => hash.Add(Spacing);
}
