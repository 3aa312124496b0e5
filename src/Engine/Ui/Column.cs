namespace Quillet.Engine;

/// <summary>Children below each other, from the top.</summary>
public class Column : Layout
{
    public float Spacing { get; set; }

    protected override Vec2 Measure()
    {
        var (width, height) = (0f, -Spacing);
        foreach (var child in ChildList)
        {
            if (!TakesRoom(child)) continue;
            var size = GetChildSize(child);
            (width, height) = (Math.Max(width, size.X), height + size.Y + Spacing);
        }
        return new(width, Math.Max(height, 0));
    }

    protected override void PlaceAll(Rect into)
    {
        var y = into.Max.Y;
        foreach (var child in ChildList)
        {
            if (!TakesRoom(child)) continue;
            var size = GetChildSize(child);
            y -= size.Y;
            PlaceAt(child, (into.X + (into.Width - size.X) * Align.Min.X, y), size);
            y -= Spacing;
        }
    }

    protected override void AddToHash(ref HashCode hash) => hash.Add(Spacing);
}
