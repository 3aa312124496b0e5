/*
 * Counts particles over played time to check that they end with their lifetime or their node.
 */
namespace Quillet.Tests;

public class ParticleTests : StageTest
{
    [Fact]
    public void ParticlesDisappearAfterTheirLifetimeAndWithTheirNode()
    {
        var particles = Stage.World.Add(new Particles { Lifetime = (0.5f, 1) });
        particles.Burst(100);
        PlayFor(0.4f);
        Assert.Equal(100, particles.Count);
        PlayFor(0.7f);
        Assert.Equal(0, particles.Count);

        particles.Rate = 30;
        PlayFor(0.5f);
        // Half a second at 30 per second makes 15, and none has reached the shortest lifetime.
        Assert.InRange(particles.Count, 14, 15);
        particles.Active = false;
        PlayFor(1);
        Assert.Equal(0, particles.Count);
    }
}
