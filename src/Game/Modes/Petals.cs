namespace Quillet.Game;

/// <summary>Blossoms that rain on a win: <c>petals.Burst(60)</c></summary>
public sealed class Petals : Particles
{
    public Petals()
    {
        (Name, Picture, Size, OutOfLayout, Lifetime, Speed, Direction, Gravity) =
            ("Petals", "ui/petal", (460, 40), true, (2, 3.4f), (300, 950), (35, 145), (0, -620));
        (Drag, Spin, Tumble, PieceSize) = (0.9f, (-200, 200), (0.5f, 2), (20, 34));
        (Tints, ColorsOverLifetime) = (["#ff9cc0", "#ffd1e0", "#ff7d9c", "#ffe08a"], [Color.White, Color.White, Color.White, Color.Clear]);
    }
}
