namespace Quillet.Game;

/// <summary>The parts of the scene that are needed to start a level and to show the win.</summary>
public sealed class RefPool
{
    /// <summary>The crossword board.</summary>
    public BaseGame? wordRegion { get; init; }

    public Pan? Wheel { get; init; }
    public SkillManager? skillManager { get; init; }

    /// <summary>The hint buttons and the counter of bonus words, which are shown and hidden together.</summary>
    public Node[] CG_skills { get; init; } = [];

    /// <summary>The node of the letter wheel.</summary>
    public required Node CG_pan { get; init; }

    public required ScoreComp scoreComp { get; init; }
    public required BackgroundChanger baChanger { get; init; }
    public required Node WinDialogObject { get; init; }
}
