namespace Quillet.Game.SideGames;

internal static class CenteredRow
{
    /// <summary>Returns the X of an item in a centred row. The middle of the row is at 0.</summary>
    /// <param name="spacing">The distance between the middles of two neighbouring items.</param>
    public static float GetX(int index, int count, float spacing) => (index - (count - 1) / 2f) * spacing;
}
