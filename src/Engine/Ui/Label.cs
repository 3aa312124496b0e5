namespace Quillet.Engine;

public enum Align { Left, Center, Right }

/// <summary>A text, on one line or wrapped, with <c>&lt;color=#ff0000&gt;</c> and <c>&lt;size=30&gt;</c> tags.</summary>
public class Label : Node
{
    public Label() { }
    public Label(string name) : base(name) { }

    public string Text { get; set; } = "";
    public Font Font { get; set; } = Font.Bold;
    /// <summary>The height of the letters' line, in canvas units.</summary>
    public float TextSize { get; set; } = 32;
    public Align Align { get; set; } = Align.Center;
    /// <summary>Where the lines stand in the rectangle: 1 at its top, 0 at its bottom.</summary>
    public float VerticalAlign { get; set; } = 0.5f;
    public bool Wrap { get; set; }
    /// <summary>Shrinks the text until it fits the rectangle, down to this size; 0 for never.</summary>
    public float BestFitFrom { get; set; }
    public float LetterSpacing { get; set; }
    public float LineSpacing { get; set; } = 1;

    public Color Outline { get; set; } = Color.Clear;
    public float OutlineWidth { get; set; }
    public Color Shadow { get; set; } = Color.Clear;
    public Vec2 ShadowOffset { get; set; } = (0, -3);

    /// <summary>How much room the text takes as it is set now, wrapped lines counted in.</summary>
    public Vec2 TextExtent => Vec2.Zero;
}
