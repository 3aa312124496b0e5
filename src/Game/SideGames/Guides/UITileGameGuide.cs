using System.Text.RegularExpressions;

namespace Quillet.Game.SideGames;

/// <summary>
/// A tutorial with several steps. Each step darkens the page, except for one node that the player has to tap. The clocks of the games are stopped until
/// the tutorial ends.
/// <code>
/// var guide = page.Node.Add(new UITileGameGuide());
/// guide.AddCircleGuideStep("Now tap this one!", tile, 200, tile.Press);
/// guide.AddFullScreenGuideStep("Well done!");
/// guide.StartGuide();
/// </code>
/// </summary>
public class UITileGameGuide : Node
{
    private const string HighlightColor = "#dd30f7";

    private readonly List<TileGameGuideStepData> guideSteps = [];
    private readonly GuideSpotlight spotlight = new();
    private readonly Canvas textCanvas = new("House") { IgnoresPointer = true };
    private Action? onCompleted;

    public UITileGameGuide()
    {
        Anchor = Anchor.Fill;
        Add(spotlight.Dimmer);
        Add(Background);
        Add(spotlight.Area);
        Add(textCanvas);
        AddComponent(new LateUpdateCallback(() => spotlight.FollowTarget(guideSteps.ElementAtOrDefault(curStep))));
    }

    /// <summary>Whether the player can end the tutorial early, by tapping the dark part of the page or pressing the back key.</summary>
    public bool CanSkip { get; init; }

    /// <summary>Receives all taps on the dark part of the page, so that the page below the tutorial doesn't react to them.</summary>
    protected Button Background { get; } = new() { Name = "Background", Anchor = Anchor.Fill };

    /// <summary>The index of the current step.</summary>
    protected int curStep { get; private set; }

    /// <summary>Starts a tutorial about helpers such as undo. The player receives two of each.</summary>
    /// <param name="greetingTextId">The id of the first text.</param>
    public static void GiveAndExplainProps(Node page, IReadOnlyList<TileGamePropItem> propButtons, int greetingTextId = TextId.HereAreProps)
    {
        TilePropManager.Instance.AddProp([.. propButtons.Select(static button => new Prize(button.Prop.Kind, 2))]);
        var guide = page.Add(new UITileGameGuide());
        guide.AddFullScreenGuideStep(LanguageManager.Get(greetingTextId));
        foreach (var button in propButtons) guide.AddPropStep(button);
        guide.AddFullScreenGuideStep(LanguageManager.Get(TextId.PropsAreYours));
        guide.StartGuide();
    }

    public void AddGuideStep(TileGameGuideStepData step) => guideSteps.Add(step);

    /// <summary>Adds a step that asks the player to tap a node.</summary>
    /// <param name="spotlightSize">The width of the bright area. If the node has a picture, the area has the picture's shape and size instead.</param>
    public void AddCircleGuideStep(string message, Node target, float spotlightSize, Action? action = null, bool isNeedBackgroundAction = false)
    {
        AddGuideStep(new(message)
        {
            Target = target,
            MaskSize = (spotlightSize, spotlightSize),
            OnClickMaskAction = action,
            IsNeedArrow = true,
            IsNeedBackgroundAction = isNeedBackgroundAction,
            IsNeedAnimation = true,
        });
    }

    /// <summary>Adds a step that explains a helper such as undo, and points to its button.</summary>
    public void AddPropStep(TileGamePropItem button) => AddGuideStep(new(button.Prop.Description)
    {
        Target = button, IsNeedArrow = true, IsNeedBackgroundAction = true, IsNeedAnimation = true,
    });

    public void AddFullScreenGuideStep(string message, Action? action = null, float yOffset = 0) =>
        AddGuideStep(new(message) { OnClickMaskAction = action, yOffset = yOffset });

    /// <param name="onCompleted">Called after the last step, when the tutorial has already been destroyed.</param>
    public void StartGuide(Action? onCompleted = null)
    {
        this.onCompleted = onCompleted;
        if (guideSteps.Count > 0) StartGuideByStep(0);
        else KeelLog.Log.Error("Steps is null");
    }

    /// <summary>Ends the tutorial early, if the player is allowed to.</summary>
    public void Skip()
    {
        if (CanSkip) End();
    }

    protected void StartGuideByStep(int stepIndex)
    {
        curStep = stepIndex;
        if (stepIndex < guideSteps.Count) Show(guideSteps[stepIndex]);
        else KeelLog.Log.Error("GuideByStep Finish");
    }

    protected override void OnActiveChanged(bool isActive)
    {
        // When this tutorial ends, another one may already have started. In this case, the page manager has to keep the new one.
        if (PageManager.Instance is not { } pages) return;
        if (isActive) pages.Guide = this;
        else if (pages.Guide == this) pages.Guide = null;
    }

    private void Show(TileGameGuideStepData step)
    {
        spotlight.Show(step);
        ShowMessage(step);
        UpdateButtons(step);
        if (step.IsNeedAnimation) StartCoroutine(spotlight.ZoomIn());
    }

    /// <summary>Shows the text of a step, and a hand that points to where the player has to tap.</summary>
    private void ShowMessage(TileGameGuideStepData step)
    {
        textCanvas.DestroyChildrenNow();
        // If the step shows no hand and the player doesn't have to drag anything, a tap anywhere continues the tutorial.
        var canTapAnywhere = !step.IsNeedArrow && !step.IsDrag;
        ReadOnlySpan<Node> extraWidgets = canTapAnywhere ? [CreateTapHint()] : [];
        var board = textCanvas.Add(new GuideBoard(HighlightWords(step.Message), hasButton: false, extraWidgets));
        if (step.Target is not null) board.PointAt(spotlight.Area);
        else board.Y = step.yOffset / ScaledWidgets.ScaleFactor;
        if (step is { IsNeedArrow: true, Target: { } target }) textCanvas.Add(new GuideHand()).TapOn(target);
    }

    /// <summary>Sets what happens when the player taps the node to which the tutorial points, or the dark page around it.</summary>
    private void UpdateButtons(TileGameGuideStepData step)
    {
        Background.Active = !step.IsDrag || step.IsNeedBackgroundAction;
        Background.Click = step.IsNeedBackgroundAction ? () => FinishStep(step, !step.WaitCallback) : Skip;
        spotlight.Area.Click = () => FinishStep(step, advance: true);
        // Don't play a click sound if the tapped node plays its own.
        spotlight.Area.IsSilent = step is { IsNeedBackgroundAction: false, OnClickMaskAction: not null };
        Background.IsSilent = !step.IsNeedBackgroundAction;
    }

    private static Label CreateTapHint() => new() { Text = "Tap to continue", TextSize = Theme.Small, Color = Theme.SoftInk };

    private static string HighlightWords(string message) =>
        Regex.Replace(message, @"\*(.+?)\*", $"<color={HighlightColor}>$1</color>");

    private void FinishStep(TileGameGuideStepData step, bool advance)
    {
        step.OnClickMaskAction?.Invoke();
        if (curStep + 1 >= guideSteps.Count) End();
        else if (advance) StartGuideByStep(curStep + 1);
    }

    private void End()
    {
        Active = false;
        Destroy();
        onCompleted?.Invoke();
    }
}
