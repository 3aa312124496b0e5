namespace Quillet.Game.SideGames;

internal static class CenteredRow
{
    /// <summary>Returns the horizontal position of an item in a row of equally spaced items whose middle is at 0.</summary>
    /// <param name="spacing">The distance between the middles of two neighbouring items.</param>
    public static float GetX(int index, int count, float spacing) => (index - (count - 1) / 2f) * spacing;
}
