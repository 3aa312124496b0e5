/*
 * Sets default values for the look and motion of a particle burst in its constructor, which an
 * object initializer overrides afterwards, as UITileGameSuccess does with the lifetime, speed and
 * piece size.
 */
namespace Quillet.Game.SideGames;

/// <summary>Confetti for a won level. <c>confetti.Burst(90)</c> throws 90 pieces.</summary>
public sealed class Confetti : Particles
{
    public Confetti()
    {
        Name = "Confetti";
        Picture = "ui/confetti";
        ParticleSize = (26, 44);
        Tints = [Theme.Coral, Theme.Gold, Theme.Blue, Theme.Green, Theme.Purple];
        ColorsOverLifetime = [Color.White, Color.White, Color.Clear];
        Lifetime = (1.6f, 2.6f);
        Speed = (500, 1500);
        Direction = (50, 130);
        Gravity = (0, -1500);
        Drag = 0.9f;
        Spin = (-200, 200);
        Tumble = (0.5f, 2);
    }
}
