namespace Quillet.Game;

/// <summary>
/// The moving parts of a <see cref="Landscape"/>, read from JSON. Positions and sizes are in pixels of the picture, from its upper left corner.
/// </summary>
public sealed class LandscapeData
{
    public SunOrMoon sun = new();

    /// <summary>The colour of all clouds.</summary>
    public string cloud = "#ffffff";

    /// <summary>For each cloud: number of the picture, x, y, size, opacity.</summary>
    public float[][] clouds = [];

    /// <summary>Twinkling stars and glints on water. For each: x, y, size.</summary>
    public float[][] stars = [], glints = [];

    public MovingObject[] things = [];

    /// <summary>The kind of particles: "snow", "leaves", "petals", "fireflies", or null for none.</summary>
    public string? falls;

    /// <summary>The colours of leaves or petals.</summary>
    public string[]? leaves;

    public sealed class SunOrMoon
    {
        /// <summary>The disc's middle and radius.</summary>
        public float x, y, r;

        /// <summary>Radius of the halo.</summary>
        public float size;

        public string colour = "#ffffff", halo = "#ffffff";
        public bool moon;
    }

    public sealed class MovingObject
    {
        /// <summary>How the object moves; see <see cref="Landscape"/> for the values.</summary>
        public string motion = "", picture = "";

        public float x, y, w, h;
    }
}
