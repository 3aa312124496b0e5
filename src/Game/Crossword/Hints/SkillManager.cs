using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Manages the hint buttons around the letter wheel.</summary>
public sealed class SkillManager : Component
{
    /// <summary>The vertical distance between the hint buttons and the wheel's centre.</summary>
    public const float ButtonOffset = 140;

    /// <summary>The distance between the hint buttons and the left and right edges of the screen.</summary>
    public const float ButtonMargin = 84;

    /// <summary>The first level in which the buttons of the specific hint and the multi hint are shown.</summary>
    private const int AllHintsLevel = 4;

    private bool hasLevelStarted;

    public required NormalHint normalHint { get; init; }
    public required SpecificHint specificHint { get; init; }
    public required MultiHint multiHint { get; init; }

    /// <summary>The parent of the hint buttons. It is hidden during the first tutorials.</summary>
    public required Node BackSkill { get; init; }

    /// <summary>Creates the hint buttons. Their node is as wide as its parent, with the wheel's centre at half its height.</summary>
    public static SkillManager Create()
    {
        var normal = new NormalHint();
        var specific = new SpecificHint();
        var multi = new MultiHint();
        Place(normal, Left, (ButtonMargin, ButtonOffset));
        Place(specific, Left, (ButtonMargin, -ButtonOffset));
        Place(multi, Right, (-ButtonMargin, ButtonOffset));
        var buttons = new Node("BackSkill") { Anchor = Fill, Children = [normal.Node, specific.Node, multi.Node] };
        var hints = new SkillManager
        {
            normalHint = normal, specificHint = specific, multiHint = multi, BackSkill = buttons,
        };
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
        EventDispatcher.AddEventListener<bool>(GlobalEvents.HideSkills, SetButtonsVisible);
    }

    /// <summary>Shows the button of the multi hint as soon as the player gets such a hint, even if the player is new.</summary>
    private void OnAddMultiHintCount()
    {
        multiHint.Node.Active = true;
        if (hasLevelStarted) multiHint.ResetState();
    }

    private void SetButtonsVisible(bool isVisible)
    {
        if (!isVisible) specificHint.CancelSpecificStatus();
        BackSkill.Active = isVisible;
    }
}
