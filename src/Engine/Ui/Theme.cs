namespace Quillet.Engine;

/// <summary>The colours and text sizes that all screens share.</summary>
public static class Theme
{
    public static readonly Tone Green = new("green", "#42bd55", "#1f7a3a");
    public static readonly Tone Blue = new("blue", "#2f8af2", "#164f9e");
    public static readonly Tone Coral = new("coral", "#ff5c6d", "#b5283c");
    public static readonly Tone Gold = new("gold", "#ffae2f", "#a05a0e");
    public static readonly Tone Purple = new("purple", "#8f62f0", "#512fa0");
    public static readonly Tone Grey = new("grey", "#9cabbd", "#5f6f83");

    /// <summary>The colour of text on light surfaces.</summary>
    public static readonly Color Ink = "#24405e";

    /// <summary>The colour of less important text on light surfaces.</summary>
    public static readonly Color SoftInk = "#566b82";

    public static readonly Color Cream = "#fffaf0";

    /// <summary>The colour that darkens the game while a dialog is open.</summary>
    public static readonly Color Dimmer = "#06203aa8";

    // The text sizes that most screens use.
    public const float Title = 60;
    public const float Heading = 44;
    public const float Body = 32;
    public const float Small = 24;
}

/// <summary>
/// A colour of the theme, with a darker variant for outlines and small text. The name is part of the names of all pictures in this colour.
/// </summary>
public sealed record Tone(string Name, Color Color, Color Dark)
{
    /// <summary>The picture of a large button with round ends, 98 units high.</summary>
    public Picture Button => $"ui/button-{Name}";

    /// <summary>The picture of a small button with round ends, 60 units high.</summary>
    public Picture Small => $"ui/small-{Name}";

    public Picture Square => $"ui/square-{Name}";
    public Picture Round => $"ui/round-{Name}";
    public Picture Ribbon => $"ui/ribbon-{Name}";

    public static implicit operator Color(Tone tone) => tone.Color;
}
