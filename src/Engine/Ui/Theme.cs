namespace Quillet.Engine;

/// <summary>What all screens share: colours and the sizes of letters.</summary>
public static class Theme
{
    public static readonly Tone Green = new("green", "#42bd55", "#1f7a3a");
    public static readonly Tone Blue = new("blue", "#2f8af2", "#164f9e");
    public static readonly Tone Coral = new("coral", "#ff5c6d", "#b5283c");
    public static readonly Tone Gold = new("gold", "#ffae2f", "#a05a0e");
    public static readonly Tone Purple = new("purple", "#8f62f0", "#512fa0");
    public static readonly Tone Grey = new("grey", "#9cabbd", "#5f6f83");

    /// <summary>Letters on light surfaces.</summary>
    public static readonly Color Ink = "#24405e";
    /// <summary>Letters that matter less.</summary>
    public static readonly Color SoftInk = "#566b82";
    public static readonly Color Cream = "#fffaf0";
    /// <summary>What lies over the game while a dialog is open.</summary>
    public static readonly Color Dimmer = "#06203aa8";

    // Sizes of letters. They are the only ones on most screens.
    public const float Title = 60;
    public const float Heading = 44;
    public const float Body = 32;
    public const float Small = 24;
}

/// <summary>One of the house's colours, with a dark form for edges, small letters and the parts that are drawn in it.</summary>
public sealed record Tone(string Name, Color Color, Color Dark)
{
    /// <summary>A large pill, 98 high.</summary>
    public Picture Button => $"ui/button-{Name}";
    /// <summary>A small pill, 60 high.</summary>
    public Picture Small => $"ui/small-{Name}";
    public Picture Square => $"ui/square-{Name}";
    public Picture Round => $"ui/round-{Name}";
    public Picture Ribbon => $"ui/ribbon-{Name}";

    public static implicit operator Color(Tone tone) => tone.Color;
}
