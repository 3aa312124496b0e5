/*
 * Turns the particle kind named in a landscape's data into configured particles. Leaves and petals
 * share one helper and take their tints from the data, while snow and fireflies have fixed
 * settings.
 */
namespace Quillet.Game;

/// <summary>Creates what is in the air of a landscape, such as falling snow.</summary>
public static class Weather
{
    /// <summary>Creates the particles of the landscape's weather, such as snow; null if it has none.</summary>
    public static Particles? CreateParticles(LandscapeData data)
    {
        // A null or empty colour list gives the single tint white, so the tint array has at least
        // one entry.
        Color[] tints = data.LeafColors is { Length: > 0 } leaves ? Array.ConvertAll(leaves, static leaf => (Color)leaf) : [Color.White];
        // The match is exact and case-sensitive; null or an unknown kind reaches the last case and
        // yields null.
        return data.ParticleKind switch
        {
            "snow" => new("Snow")
            {
                Picture = "bgeffect/sun", Size = Landscape.PictureSize, Rate = 16, Lifetime = (5, 9), Speed = (40, 90), Direction = (250, 285),
                ParticleSize = (4, 11), ColorsOverLifetime = FadeInAndOut,
            },
            "leaves" => CreateLeaves(tints, rate: 1.4f, size: (18, 30)),
            "petals" => CreateLeaves(tints, rate: 2, size: (10, 18)),
            "fireflies" => new("Fireflies")
            {
                Picture = "bgeffect/halo", Size = (Landscape.PictureSize.X, 460), Y = -500, Rate = 6, Lifetime = (2, 5), Speed = (4, 22),
                ParticleSize = (26, 64), Tints = ["#fff2a0"], ColorsOverLifetime = FadeInAndOut,
            },
            _ => null,
        };
    }

    /// <summary>
    /// Builds a new array on each access, so particles don't share one.
    /// </summary>
    private static Color[] FadeInAndOut => [Color.Clear, Color.White, Color.White, Color.Clear];

    /// <summary>
    /// Petals also get the node name "Leaves"; only rate, size and tints vary.
    /// </summary>
    private static Particles CreateLeaves(Color[] tints, float rate, RandomRange size) => new("Leaves")
    {
        Picture = "bgeffect/leaf", Size = Landscape.PictureSize, Rate = rate, Lifetime = (6, 10), Speed = (35, 70), Direction = (235, 280),
        StartRotation = (0, 360), Spin = (-50, 50), Tumble = (0.1f, 0.4f), ParticleSize = size, Tints = tints, ColorsOverLifetime = FadeInAndOut,
    };
}
