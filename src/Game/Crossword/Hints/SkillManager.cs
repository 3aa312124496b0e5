using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Manages the hint buttons around the wheel.</summary>
public sealed class SkillManager : Component
{
    /// <summary>The buttons of the specific hint and the multi hint appear when the player reaches this level.</summary>
    private const int AllHintsLevel = 4;

    private BaseGame? _baseGame;

    public required NormalHint normalHint { get; init; }
    public required SpecificHint specificHint { get; init; }
    public required MultiHint multiHint { get; init; }

    /// <summary>The parent of the buttons. It is hidden during the first lessons.</summary>
    public required Node BackSkill { get; init; }

    private static LevelData Level => Data.LevelData;

    /// <summary>Creates the buttons in a node that fills its parent's width, with the wheel's centre at half its height.</summary>
    public static SkillManager Create()
    {
        var normal = new NormalHint();
        var specific = new SpecificHint();
        var multi = new MultiHint();
        (normal.Node.Anchor, normal.Node.Position) = (Left, (84, ButtonOffset));
        (specific.Node.Anchor, specific.Node.Position) = (Left, (84, -ButtonOffset));
        (multi.Node.Anchor, multi.Node.Position) = (Right, (-84, ButtonOffset));
        var buttons = new Node("BackSkill") { Anchor = Fill, Children = [normal.Node, specific.Node, multi.Node] };
        var hints = new SkillManager { normalHint = normal, specificHint = specific, multiHint = multi, BackSkill = buttons };
        _ = new Node("Skills") { Anchor = Fill, Children = [buttons], Components = [hints] };
        return hints;
    }

    /// <summary>How far the buttons are above or below the wheel's centre.</summary>
    public const float ButtonOffset = 140;

    /// <summary>Called at the start of each level.</summary>
    public void InitStatus(BaseGame baseGame)
    {
        _baseGame = baseGame;
        normalHint.InitStatus(baseGame);
        specificHint.InitStatus(baseGame);
        multiHint.InitStatus(baseGame);
        specificHint.Node.Active = multiHint.Node.Active = Level.CurrentAbsUnlockLevel >= AllHintsLevel;
    }

    /// <summary>Shows the multi hint's button to new players too, as soon as they are given one.</summary>
    public void OnAddMultiHintCount()
    {
        multiHint.Node.Active = true;
        if (_baseGame is not null) multiHint.ResetState();
    }

    /// <param name="showOrDisable">True shows the buttons, false hides them.</param>
    public void ShowButtons(bool showOrDisable)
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
        EventDispatcher.AddEventListener<bool>(GlobalEvents.HideSkills, ShowButtons);
    }
}
