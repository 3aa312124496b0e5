namespace Quillet.Game;

/// <summary>The parts of a play scene that its board works with.</summary>
public sealed record BoardParts
{
    /// <summary>The parent of revealed cells, which are drawn above the hidden ones.</summary>
    public required Node cellShowTrans { get; init; }
    /// <summary>The parent of cells whose letter is still hidden.</summary>
    public required Node cellNotShowTrans { get; init; }
    public required GameAniComp gameAniComp { get; init; }
    public required Pan _pan { get; init; }
    /// <summary>Covers the board and the wheel, and blocks all input there while it is active.</summary>
    public required Node forbidenCtrlCover { get; init; }
    public required SkillManager _skillManager { get; init; }
    public required UserGuid _userguid { get; init; }
    public ComboManager? _comboManager { get; init; }
    public Label? levelName { get; init; }
    /// <summary>Shows the word while the player swipes it.</summary>
    public Node? textPreviewTrans { get; init; }
    public ScorePack? scorePack { get; init; }
    public ScoreComp? scoreComp { get; init; }
    public ExtraWordComponent? ExtraWordController { get; init; }
    /// <summary>The dictionary button.</summary>
    public Node? m_dicIcon { get; init; }
}
