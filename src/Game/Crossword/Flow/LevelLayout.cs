namespace Quillet.Game;

/// <summary>The content of a sub-world's file: its levels in the order in which they are played.</summary>
public sealed class SubWordLayout
{
    public List<LevelLayout> Layouts = [];
}

/// <summary>A level in the file of a sub-world. The answers have the form "row|column|direction|word".</summary>
public class LevelLayout : IComparer<LevelLayout>
{
    public int level;
    public string letter = "";
    public byte row;
    public byte col;
    public string[] answers = [];

    public int Compare(LevelLayout? x, LevelLayout? y) => x is null || y is null ? 0 : x.level - y.level;
}
