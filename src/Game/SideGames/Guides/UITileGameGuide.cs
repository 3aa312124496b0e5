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
    /// <summary>
    /// The bright area around a node starts large, and shrinks to the node. At the start, it extends beyond its final size by this many times its
    /// width.
    /// </summary>
    private const float ZoomStartMargin = 4.5f;

    private const float ZoomDuration = 0.5f;
    private const string HighlightColor = "#dd30f7";

    /// <summary>In tutorials about helpers such as undo, the bright area around the helper's button has this width.</summary>
    private const float PropSpotlightSize = 200;

    /// <summary>The tutorial shows a bright area around the node that the player has to tap. The area is larger than the node by this size.</summary>
    private static readonly Vec2 SpotlightMargin = (12, 12);

    private readonly List<TileGameGuideStepData> guideSteps = [];

    /// <summary>The bright area around the node that the player has to tap.</summary>
    private readonly SpotlightButton spotlight = new() { Name = "Mask" };

    /// <summary>Darkens the whole page, except for the area around the node that the player has to tap.</summary>
    private readonly Mask dimmerMask = new()
    {
        Name = "Hole", Anchor = Anchor.Fill, Children = [new Panel("Dark") { Anchor = Anchor.Fill, Color = Theme.Dimmer }],
    };

    private readonly Canvas textCanvas = new("House") { IgnoresPointer = true };
    private Action? onCompleted;

    public UITileGameGuide()
    {
        Anchor = Anchor.Fill;
        Add(dimmerMask);
        Add(Background);
        Add(spotlight);
        Add(textCanvas);
        AddComponent(new LateUpdateCallback(UpdateSpotlight));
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
        foreach (var button in propButtons)
            guide.AddCircleGuideStep(button.Prop.Description, button, PropSpotlightSize, isNeedBackgroundAction: true);
        guide.AddFullScreenGuideStep(LanguageManager.Get(TextId.PropsAreYours));
        guide.StartGuide();
    }

    public void AddGuideStep(TileGameGuideStepData step) => guideSteps.Add(step);

    /// <param name="spotlightSize">The width of the bright area. It isn't used if there is a <paramref name="shape"/>.</param>
    public void AddCircleGuideStep(string message, Node target, float spotlightSize, Action? action = null,
        bool isNeedBackgroundAction = false, bool isNeedAnimation = true, Picture? shape = null)
    {
        AddGuideStep(new(message)
        {
            Target = target,
            MaskShape = shape,
            MaskSize = shape is null ? (spotlightSize, spotlightSize) : null,
            OnClickMaskAction = action,
            IsNeedArrow = true,
            IsNeedBackgroundAction = isNeedBackgroundAction,
            IsNeedAnimation = isNeedAnimation,
        });
    }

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
        ShowSpotlight(step);
        ShowMessage(step);
        UpdateButtons(step);
        if (step.IsNeedAnimation) StartCoroutine(AnimateSpotlight());
    }

    /// <summary>Shows the text of a step, and a hand that points to where the player has to tap.</summary>
    private void ShowMessage(TileGameGuideStepData step)
    {
        textCanvas.DestroyChildrenNow();
        // If the step shows no hand and the player doesn't have to drag anything, a tap anywhere continues the tutorial.
        var canTapAnywhere = !step.IsNeedArrow && !step.IsDrag;
        ReadOnlySpan<Node> extraWidgets = canTapAnywhere ? [new Label { Text = "Tap to continue", TextSize = Theme.Small, Color = Theme.SoftInk }] : [];
        var board = textCanvas.Add(new GuideBoard(HighlightWords(step.Message), hasButton: false, extraWidgets));
        if (step.Target is not null) board.PointAt(spotlight);
        else board.Y = step.yOffset / ScaledWidgets.ScaleFactor;
        if (step is { IsNeedArrow: true, Target: { } target }) textCanvas.Add(new GuideHand()).TapOn(target);
    }

    /// <summary>Sets what happens when the player taps the node to which the tutorial points, or the dark page around it.</summary>
    private void UpdateButtons(TileGameGuideStepData step)
    {
        Background.Active = !step.IsDrag || step.IsNeedBackgroundAction;
        Background.Click = step.IsNeedBackgroundAction ? () => FinishStep(step, !step.WaitCallback) : Skip;
        spotlight.Click = () => FinishStep(step, advance: true);
        // Don't play a click sound if the tapped node plays its own.
        spotlight.IsSilent = step is { IsNeedBackgroundAction: false, OnClickMaskAction: not null };
        Background.IsSilent = !step.IsNeedBackgroundAction;
    }

    private static string HighlightWords(string message) => Regex.Replace(message, @"\*(.+?)\*", $"<color={HighlightColor}>$1</color>");

    private void ShowSpotlight(TileGameGuideStepData step)
    {
        dimmerMask.Active = !step.IsDrag;
        spotlight.IgnoresPointer = step.IsDrag;
        if (step.Target is not null)
        {
            UpdateLayoutsAbove(step.Target);
            dimmerMask.IsHole = true;
            dimmerMask.Target = spotlight;
            spotlight.Anchor = Anchor.Center;
            UpdateSpotlight();
        }
        else
        {
            // Darken the whole page. The spotlight button fills the page, so that the player can tap anywhere to continue.
            dimmerMask.IsHole = false;
            dimmerMask.Target = null;
            dimmerMask.Picture = null;
            spotlight.Anchor = Anchor.Fill;
            spotlight.Position = Vec2.Zero;
            spotlight.Size = Vec2.Zero;
            spotlight.Scale = Vec2.One;
        }
    }

    /// <summary>
    /// Updates the layouts that contain the node to which the tutorial points. On a page that has just opened, the node isn't at its final position
    /// yet.
    /// </summary>
    private static void UpdateLayoutsAbove(Node target)
    {
        for (var ancestor = target; ancestor is not null; ancestor = ancestor.Parent)
            if (ancestor is Layout layout) layout.UpdateLayout();
    }

    private void UpdateSpotlight()
    {
        if (guideSteps.ElementAtOrDefault(curStep) is not { Target: { ActiveInHierarchy: true } target } step) return;
        (dimmerMask.Picture, spotlight.Size, spotlight.Scale) = GetSpotlightShape(target, step);
        spotlight.Scale /= spotlight.CurrentPressScale;
        spotlight.WorldPosition = target.ToWorld(target.Rect.Center);
    }

    /// <summary>
    /// Returns the shape, the size and the scale of the bright area. Usually, they are those of the node inside it. The scale is separate from the
    /// size, so that the corners of the area are scaled like those of the node.
    /// </summary>
    private (Picture Shape, Vec2 Size, Vec2 Scale) GetSpotlightShape(Node target, TileGameGuideStepData step)
    {
        var shape = step.MaskShape ?? (target as Panel)?.Picture;
        var scale = target.WorldScale / WorldScale;
        var hasOwnSize = shape is null || (step.MaskShape is not null && step.MaskSize is not null);
        if (hasOwnSize) return (shape ?? "ui/letter-back", step.MaskSize ?? target.RealSize * scale, Vec2.One);
        return (shape!, target.RealSize + SpotlightMargin, scale);
    }

    /// <summary>
    /// Shrinks the bright area until it only surrounds the node that the player has to tap. Clicks are ignored during this animation.
    /// </summary>
    private IEnumerator<Wait> AnimateSpotlight()
    {
        using var pointerLock = Stage.Input.LockPointer("a guide points at something");
        this.TweenValue(ZoomStartMargin * spotlight.Width, 0, ZoomDuration, value => dimmerMask.Margin = value);
        yield return Wait.Seconds(ZoomDuration);
    }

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

    /// <summary>
    /// A button changes its scale while it is pressed. This one reveals that scale, so that the tutorial can keep the bright area at the same size.
    /// </summary>
    private sealed class SpotlightButton : Button
    {
        public float CurrentPressScale => PressScale;
    }
}
