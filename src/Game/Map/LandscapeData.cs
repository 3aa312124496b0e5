namespace Quillet.Game;

/// <summary>What lives in a landscape. Places and sizes are those of its picture, from the upper left corner.</summary>
public sealed class LandscapeData
{
    public SunOrMoon sun = new();
    /// <summary>The colour of the clouds. Each has a shape, a place, a size and how dense it is.</summary>
    public string cloud = "#ffffff";
    public float[][] clouds = [];
    /// <summary>Stars that twinkle, and glints on water: a place and a size each.</summary>
    public float[][] stars = [], glints = [];
    public MovingObject[] things = [];
    /// <summary>What comes down, if anything does: snow, leaves, petals or fireflies.</summary>
    public string? falls;
    public string[]? leaves;

    /// <summary>The sun or the moon.</summary>
    public sealed class SunOrMoon
    {
        public float x, y, r;
        /// <summary>How far it shines.</summary>
        public float size;
        public string colour = "#ffffff", halo = "#ffffff";
        public bool moon;
    }

    /// <summary>Something with a picture of its own, and how it moves.</summary>
    public sealed class MovingObject
    {
        public string motion = "", picture = "";
        public float x, y, w, h;
    }
}
