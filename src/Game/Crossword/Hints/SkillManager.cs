using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The hints of a play scene: their buttons stand around the wheel, from when on the player knows them.</summary>
public sealed class SkillManager : Component
{
    /// <summary>The specific hint and the multi hint come with this level.</summary>
    private const int AllHintsLevel = 4;

    private BaseGame? _baseGame;

    public required NormalHint normalHint { get; init; }
    public required SpecificHint specificHint { get; init; }
    public required MultiHint multiHint { get; init; }
    /// <summary>Holds the buttons; hidden while the first lessons are given.</summary>
    public required Node BackSkill { get; init; }

    private static LevelData Level => Data.LevelData;

    /// <summary>A row over the middle of the wheel, as wide as the game.</summary>
    public static SkillManager Create()
    {
        var (normal, specific, multi) = (new NormalHint(), new SpecificHint(), new MultiHint());
        (normal.Node.Anchor, normal.Node.Position) = (Left, (84, ButtonOffset));
        (specific.Node.Anchor, specific.Node.Position) = (Left, (84, -ButtonOffset));
        (multi.Node.Anchor, multi.Node.Position) = (Right, (-84, ButtonOffset));
        var buttons = new Node("BackSkill") { Anchor = Fill, Children = [normal.Node, specific.Node, multi.Node] };
        var hints = new SkillManager { normalHint = normal, specificHint = specific, multiHint = multi, BackSkill = buttons };
        _ = new Node("Skills") { Anchor = Fill, Children = [buttons], Components = [hints] };
        return hints;
    }

    /// <summary>How far above and below the middle of the wheel the buttons stand.</summary>
    public const float ButtonOffset = 140;

    /// <summary>Called at each level's start with the board that the hints work on.</summary>
    public void InitStatus(BaseGame baseGame)
    {
        _baseGame = baseGame;
        normalHint.InitStatus(baseGame);
        specificHint.InitStatus(baseGame);
        multiHint.InitStatus(baseGame);
        specificHint.Node.Active = multiHint.Node.Active = Level.CurrentAbsUnlockLevel >= AllHintsLevel;
    }

    /// <summary>Whoever is given a multi hint sees its button, however new they are.</summary>
    public void OnAddMultiHintCount()
    {
        multiHint.Node.Active = true;
        if (_baseGame is not null) multiHint.ResetState();
    }

    public void HideSkills(bool showOrDisable)
    {
        if (!showOrDisable) specificHint.CancelSpecificStatus();
        BackSkill.Active = showOrDisable;
    }

    protected override void OnCreate()
    {
        EventDispatcher.AddEventListener(GlobalEvents.AddHintHalfTime, normalHint.CheckHintHalfStatus);
        EventDispatcher.AddEventListener(GlobalEvents.AddSpecificHintHalfTime, specificHint.CheckHintHalfStatus);
        EventDispatcher.AddEventListener(GlobalEvents.AddMultiHintHalfTime, multiHint.CheckHintHalfStatus);
        EventDispatcher.AddEventListener(GlobalEvents.AddNormalHintCount, normalHint.CheckRemainCount);
        EventDispatcher.AddEventListener(GlobalEvents.AddSpecificHintCount, specificHint.CheckRemainCount);
        EventDispatcher.AddEventListener(GlobalEvents.AddMultiHintCount, OnAddMultiHintCount);
        EventDispatcher.AddEventListener<bool>(GlobalEvents.HideSkills, HideSkills);
    }
}
