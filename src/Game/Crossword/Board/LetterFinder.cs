namespace Quillet.Game;

/// <summary>Finds the letter of the wheel that the pointer touches during a swipe.</summary>
public sealed class LetterFinder(LineDrawer drawer)
{
    /// <summary>
    /// For the letters beside the last linked one, <see cref="LineDrawer.RADIUS"/> is multiplied by this factor. A straight swipe can then pass them
    /// without linking them.
    /// </summary>
    private const float NeighbourRadiusFactor = 0.5f;

    private List<PanLetter> Letters => drawer.panLettersList;

    /// <summary>Returns the letter at the pointer, or null. Outside the circle of letters, the pointer may be twice as far from the letter.</summary>
    public PanLetter? FindLetterAt(Vec2 pointerPosition)
    {
        PanLetter? nearest = null;
        var nearestDistance = float.MaxValue;
        foreach (var letter in Letters)
        {
            var distance = Vec2.Distance(letter.Node.WorldPosition, pointerPosition);
            if (distance < nearestDistance) (nearest, nearestDistance) = (letter, distance);
        }
        if (nearest is null) return null;
        var center = drawer.Node.WorldPosition;
        var isOutsideCircle = Vec2.Distance(pointerPosition, center) > Vec2.Distance(nearest.Node.WorldPosition, center);
        var maxDistance = isOutsideCircle ? 2 * nearest.letterRecognizeRadius : nearest.letterRecognizeRadius;
        return nearestDistance < maxDistance ? nearest : null;
    }

    /// <summary>Adapts the radius of each letter to the letter that the pointer has reached last; null before the first one.</summary>
    public void UpdateRadii(PanLetter? lastLetter)
    {
        foreach (var letter in Letters)
        {
            var isNeighbour = lastLetter is not null && AreNeighbours(letter, lastLetter);
            letter.letterRecognizeRadius = isNeighbour ? LineDrawer.RADIUS * NeighbourRadiusFactor : LineDrawer.RADIUS;
        }
    }

    private bool AreNeighbours(PanLetter letter, PanLetter other)
    {
        var slotDistance = Math.Abs(letter.Slot - other.Slot);
        return slotDistance == 1 || slotDistance == Letters.Count - 1;
    }
}
