using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The moving parts of a <see cref="Landscape"/>, read from JSON. Positions and sizes are in pixels of the picture, from its upper left corner.
/// </summary>
public sealed class LandscapeData
{
    [JsonProperty("sun")]
    public SunOrMoon Sun = new();

    [JsonProperty("cloud")]
    public string CloudColor = "#ffffff";

    /// <summary>For each cloud: number of the picture, x, y, size, opacity.</summary>
    [JsonProperty("clouds")]
    public float[][] Clouds = [];

    /// <summary>Twinkling stars. For each: x, y, size.</summary>
    [JsonProperty("stars")]
    public float[][] Stars = [];

    /// <summary>Glints on water. For each: x, y, size.</summary>
    [JsonProperty("glints")]
    public float[][] Glints = [];

    [JsonProperty("things")]
    public MovingObject[] MovingObjects = [];

    /// <summary>"snow", "leaves", "petals", "fireflies", or null for none.</summary>
    [JsonProperty("falls")]
    public string? ParticleKind;

    /// <summary>The colours of leaves or petals.</summary>
    [JsonProperty("leaves")]
    public string[]? LeafColors;

    /// <summary>The sun or moon: a disc in the middle of a halo.</summary>
    public sealed class SunOrMoon
    {
        [JsonProperty("x")]
        public float X;

        [JsonProperty("y")]
        public float Y;

        [JsonProperty("r")]
        public float Radius;

        [JsonProperty("size")]
        public float HaloRadius;

        [JsonProperty("colour")]
        public string Color = "#ffffff";

        [JsonProperty("halo")]
        public string HaloColor = "#ffffff";

        [JsonProperty("moon")]
        public bool IsMoon;
    }

    /// <summary>An object such as a mill's sails or a boat.</summary>
    public sealed class MovingObject
    {
        /// <summary>How the object moves; see <see cref="Landscape"/> for the values.</summary>
        [JsonProperty("motion")]
        public string Motion = "";

        [JsonProperty("picture")]
        public string Picture = "";

        [JsonProperty("x")]
        public float X;

        [JsonProperty("y")]
        public float Y;

        [JsonProperty("w")]
        public float Width;

        [JsonProperty("h")]
        public float Height;
    }
}
