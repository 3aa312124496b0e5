namespace Quillet.Game;

/// <summary>The parts of a play scene that its states use.</summary>
public sealed class RefPool
{
    /// <summary>The board.</summary>
    public BaseGame? wordRegion { get; init; }

    public Pan? Wheel { get; init; }
    public SkillManager? skillManager { get; init; }

    /// <summary>The hint buttons and the bonus word counter, which appear and disappear together.</summary>
    public Node[] CG_skills { get; init; } = [];

    /// <summary>The wheel's node.</summary>
    public required Node CG_pan { get; init; }

    public required ScoreComp scoreComp { get; init; }
    public required BackgroundChanger baChanger { get; init; }
    public required Node WinDialogObject { get; init; }
}
