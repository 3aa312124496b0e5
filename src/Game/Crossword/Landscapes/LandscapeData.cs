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

    /// <summary>The clouds, each with five numbers: the number of its picture, x, y, size and opacity.</summary>
    [JsonProperty("clouds")]
    public float[][] Clouds = [];

    /// <summary>The twinkling stars, each with three numbers: x, y and size.</summary>
    [JsonProperty("stars")]
    public float[][] Stars = [];

    /// <summary>The glints on water, each with three numbers: x, y and size.</summary>
    [JsonProperty("glints")]
    public float[][] Glints = [];

    [JsonProperty("things")]
    public MovingObject[] MovingObjects = [];

    /// <summary>The kind of particles in the air: "snow", "leaves", "petals" or "fireflies"; null for none.</summary>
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

        [JsonIgnore]
        public Picture DiscPicture => IsMoon ? "bgeffect/moon" : "bgeffect/sun";

        /// <summary>The width and height of <see cref="DiscPicture"/>. It is 132 pixels wide, and the disc in it has a radius of 64 pixels.</summary>
        [JsonIgnore]
        public float DiscPictureSize => Radius * 132 / 64;

        [JsonIgnore]
        public Color HaloTint => ((Color)HaloColor).Fade(IsMoon ? 0.5f : 0.85f);
    }

    /// <summary>A moving object in the landscape, such as a boat or the sails of a mill.</summary>
    public sealed class MovingObject
    {
        /// <summary>The name of the object's motion. <see cref="Landscape"/> defines the possible values.</summary>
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
