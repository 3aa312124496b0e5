namespace Quillet.Game;

/// <summary>The parts of a level's scene that the board needs.</summary>
public sealed record BoardParts
{
    /// <summary>The parent of the cells whose letter is revealed. They are drawn above the other cells.</summary>
    public required Node ShownCells { get; init; }

    /// <summary>The parent of cells whose letter is still hidden.</summary>
    public required Node HiddenCells { get; init; }

    public required GameAniComp Animations { get; init; }
    public required Pan Wheel { get; init; }

    /// <summary>Covers the board and the wheel, and blocks all input there while it is active.</summary>
    public required Node InputCover { get; init; }

    public required SkillManager Hints { get; init; }
    public required UserGuid Tutorials { get; init; }
    public ComboManager? Combos { get; init; }
    public Label? LevelTitle { get; init; }

    /// <summary>Shows the word while the player swipes it.</summary>
    public Node? WordPreview { get; init; }

    public ScorePack? ScoreStar { get; init; }
    public ScoreComp? ScorePanel { get; init; }
    public ExtraWordComponent? BonusWords { get; init; }

    /// <summary>The dictionary button.</summary>
    public Node? DictionaryButton { get; init; }
}
