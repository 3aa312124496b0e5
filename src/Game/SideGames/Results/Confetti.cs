namespace Quillet.Game.SideGames;

/// <summary>Over what has just been won: <c>confetti.Burst(90)</c></summary>
public sealed class Confetti : Particles
{
    public Confetti()
    {
        (Name, Picture, Lifetime, Speed, Direction, Gravity) = ("Confetti", "ui/confetti", (1.6f, 2.6f), (500, 1500), (50, 130), (0, -1500));
        (Drag, PieceSize, Spin, Tumble) = (0.9f, (26, 44), (-200, 200), (0.5f, 2));
        (Tints, ColorsOverLifetime) = ([Theme.Coral, Theme.Gold, Theme.Blue, Theme.Green, Theme.Purple], [Color.White, Color.White, Color.Clear]);
    }
}
