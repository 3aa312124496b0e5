namespace Quillet.Game;

/// <summary>What a play scene puts together for its board.</summary>
public sealed record BoardParts
{
    public required Node cellShowTrans { get; init; }
    public required Node cellNotShowTrans { get; init; }
    public required GameAniComp gameAniComp { get; init; }
    public required Pan _pan { get; init; }
    /// <summary>The cover of the board and the wheel. While it is active nothing there can be touched.</summary>
    public required Node forbidenCtrlCover { get; init; }
    public required SkillManager _skillManager { get; init; }
    public required UserGuid _userguid { get; init; }
    public ComboManager? _comboManager { get; init; }
    public Label? levelName { get; init; }
    /// <summary>Shows the word while it is formed.</summary>
    public Node? textPreviewTrans { get; init; }
    public ScorePack? scorePack { get; init; }
    public ScoreComp? scoreComp { get; init; }
    public ExtraWordComponent? ExtraWordController { get; init; }
    /// <summary>The button of the dictionary.</summary>
    public Node? m_dicIcon { get; init; }
}
