using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Manages the hint buttons around the wheel.</summary>
public sealed class SkillManager : Component
{
    /// <summary>The vertical distance of the buttons from the wheel's centre.</summary>
    public const float ButtonOffset = 140;

    /// <summary>The distance of the buttons from the left and right edges of the screen.</summary>
    private const float ButtonMargin = 84;

    /// <summary>The buttons of the specific hint and the multi hint appear when the player reaches this level.</summary>
    private const int AllHintsLevel = 4;

    private bool hasLevelStarted;

    public required NormalHint normalHint { get; init; }
    public required SpecificHint specificHint { get; init; }
    public required MultiHint multiHint { get; init; }

    /// <summary>The parent of the buttons. It is hidden during the first lessons.</summary>
    public required Node BackSkill { get; init; }

    /// <summary>Creates the buttons in a node that fills its parent's width, with the wheel's centre at half its height.</summary>
    public static SkillManager Create()
    {
        var normal = new NormalHint();
        var specific = new SpecificHint();
        var multi = new MultiHint();
        Place(normal, Left, (ButtonMargin, ButtonOffset));
        Place(specific, Left, (ButtonMargin, -ButtonOffset));
        Place(multi, Right, (-ButtonMargin, ButtonOffset));
        var buttons = new Node("BackSkill") { Anchor = Fill, Children = [normal.Node, specific.Node, multi.Node] };
        var hints = new SkillManager { normalHint = normal, specificHint = specific, multiHint = multi, BackSkill = buttons };
        _ = new Node("Skills") { Anchor = Fill, Children = [buttons], Components = [hints] };
        return hints;

        static void Place(HintBase hint, Anchor anchor, Vec2 position)
        {
            hint.Node.Anchor = anchor;
            hint.Node.Position = position;
        }
    }

    /// <summary>Called at the start of each level.</summary>
    public void InitStatus(BaseGame baseGame)
    {
        hasLevelStarted = true;
        normalHint.InitStatus(baseGame);
        specificHint.InitStatus(baseGame);
        multiHint.InitStatus(baseGame);
        var hasAllHints = Data.LevelData.CurrentAbsUnlockLevel >= AllHintsLevel;
        multiHint.Node.Active = hasAllHints;
        specificHint.Node.Active = hasAllHints;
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

    /// <summary>Shows the multi hint's button to new players too, as soon as they are given one.</summary>
    private void OnAddMultiHintCount()
    {
        multiHint.Node.Active = true;
        if (hasLevelStarted) multiHint.ResetState();
    }

    /// <summary>Shows or hides all hint buttons.</summary>
    private void ShowButtons(bool isVisible)
    {
        if (!isVisible) specificHint.CancelSpecificStatus();
        BackSkill.Active = isVisible;
    }
}
