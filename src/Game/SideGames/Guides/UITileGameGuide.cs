using System.Text.RegularExpressions;

namespace Quillet.Game.SideGames;

/// <summary>
/// Explains a page step by step: each darkens it but for one thing, which is tapped to go on. No clock runs meanwhile.
/// <code>
/// var guide = page.Node.Add(new UITileGameGuide());
/// guide.AddCircleGuideStep("Now tap this one!", tile, 200, tile.Press);
/// guide.AddFullScreenGuideStep("Well done!");
/// guide.StartGuide();
/// </code>
/// </summary>
public class UITileGameGuide : Node
{
    private const float ZoomFrom = 4.5f, ZoomTime = 0.5f;
    /// <summary>Of the words that matter.</summary>
    private const string Accent = "#dd30f7";

    private static readonly Vec2 Around = (12, 12);

    private readonly List<TileGameGuideStepData> guideSteps = [];
    /// <summary>What is left light. It goes along with the step's target.</summary>
    private readonly Spot mask = new() { Name = "Mask" };
    private readonly Panel dark = new("Dark") { Anchor = Anchor.Fill, Color = Theme.Dimmer };
    private readonly Mask hole;
    private readonly Canvas words = new("House") { TouchThrough = true };
    private Action? guideFinishCallBack;

    public UITileGameGuide()
    {
        Anchor = Anchor.Fill;
        Add(hole = new Mask { Name = "Hole", Anchor = Anchor.Fill, Children = [dark] });
        Add(background);
        Add(mask);
        Add(words);
        AddComponent(new LateUpdateCallback(Follow));
    }

    /// <summary>Gives two of each of a page's props, and says what they do.</summary>
    public static void GiveAndExplainProps(Node page, IReadOnlyList<TileGamePropItem> props, int greeting = 95032)
    {
        TilePropManager.Instance.AddProp([.. props.Select(static prop => new Prize(TileProp.Find(prop.propIndex)!.Kind, 2))]);
        var guide = page.Add(new UITileGameGuide());
        guide.AddFullScreenGuideStep(LanguageManager.Get(greeting));
        foreach (var prop in props) guide.AddCircleGuideStep(TileProp.Find(prop.propIndex)!.Description, prop, 200, isNeedBackgroundAction: true);
        guide.AddFullScreenGuideStep(LanguageManager.Get(95036));
        guide.StartGuide();
    }

    /// <summary>Whether a tap beside the light, or Escape, ends the guide.</summary>
    public bool CanSkip { get; init; }

    /// <summary>Keeps taps from all that isn't lit.</summary>
    protected Button background { get; } = new() { Name = "Background", Anchor = Anchor.Fill };
    protected int curStep { get; private set; }

    public void AddGuideStep(TileGameGuideStepData stepData) => guideSteps.Add(stepData);

    /// <param name="radius">The width of the light where the thing has no shape to give it: 200 for what is as large as a button.</param>
    public void AddCircleGuideStep(string message, Node target, float radius, Action? action = null,
        bool isNeedBackgroundAction = false, bool isNeedAnimation = true, Picture? shape = null) =>
        AddGuideStep(new(message)
        {
            Target = target, MaskShape = shape, MaskSize = shape is null ? (radius, radius) : null, OnClickMaskAction = action,
            IsNeedArrow = true, IsNeedBackgroundAction = isNeedBackgroundAction, IsNeedAnimation = isNeedAnimation,
        });

    public void AddFullScreenGuideStep(string message, Action? action = null, float yOffset = 0) =>
        AddGuideStep(new(message) { OnClickMaskAction = action, yOffset = yOffset });

    /// <param name="GuideFinishCallBack">Called after the last step. The guide has gone then.</param>
    public void StartGuide(Action? GuideFinishCallBack = null)
    {
        guideFinishCallBack = GuideFinishCallBack;
        if (guideSteps.Count > 0) StartGuideByStep(0);
        else KeelLog.Log.Error("Steps is null");
    }

    /// <summary>For a player who would rather do something else.</summary>
    public void Skip()
    {
        if (CanSkip) End();
    }

    protected void StartGuideByStep(int step)
    {
        curStep = step;
        if (step < guideSteps.Count) Show(guideSteps[step]);
        else KeelLog.Log.Error("GuideByStep Finish");
    }

    protected override void OnActiveChanged(bool alive)
    {
        // The tap that ends one may have opened a page with the next.
        if (PageManager.Instance is { } pages && (alive || pages.Guide == this)) pages.Guide = alive ? this : null;
    }

    private void Show(TileGameGuideStepData step)
    {
        Light(step);
        words.DestroyChildrenNow();
        // Where no hand shows what to touch, any tap will do.
        ReadOnlySpan<Node> hint = step.IsNeedArrow || step.IsDrag
            ? []
            : [new Label { Text = "Tap to continue", TextSize = Theme.Small, Color = Theme.SoftInk }];
        var board = words.Add(new GuideBoard(Colored(step.Message), confirms: false, hint));
        if (step.Target is not null) board.PointAt(mask);
        else board.Y = step.yOffset / ScaledWidgets.ScaleFactor;
        if (step is { IsNeedArrow: true, Target: { } target }) words.Add(new GuideHand()).TapOn(target);

        background.Active = !step.IsDrag || step.IsNeedBackgroundAction;
        background.Click = step.IsNeedBackgroundAction ? () => GoOn(step, !step.WaitCallback) : Skip;
        mask.Click = () => GoOn(step, true);
        // Where no other tap will do, the thing in the light answers, and is heard by itself.
        mask.Silent = step is { IsNeedBackgroundAction: false, OnClickMaskAction: not null };
        background.Silent = !step.IsNeedBackgroundAction;
        if (step.IsNeedAnimation) StartCoroutine(Zoom());
    }

    private static string Colored(string message) => Regex.Replace(message, @"\*(.+?)\*", $"<color={Accent}>$1</color>");

    private void Light(TileGameGuideStepData step)
    {
        (hole.Active, mask.TouchThrough) = (!step.IsDrag, step.IsDrag);
        if (step.Target is not null)
        {
            // On a page that is just opening it doesn't stand in its place yet.
            for (var above = step.Target; above is not null; above = above.Parent) (above as Layout)?.UpdateLayout();
            (hole.Hole, hole.Target, mask.Anchor) = (true, mask, Anchor.Center);
            Follow();
        }
        else
        {
            // All is dark, and a tap anywhere goes on.
            (hole.Hole, hole.Target, hole.Picture) = (false, null, null);
            (mask.Anchor, mask.Position, mask.Size, mask.Scale) = (Anchor.Fill, Vec2.Zero, Vec2.Zero, Vec2.One);
        }
    }

    private void Follow()
    {
        if (guideSteps.ElementAtOrDefault(curStep) is not { Target: { ActiveInHierarchy: true } target } step) return;
        (hole.Picture, mask.Size, mask.Scale) = ShapeOf(target, step);
        mask.Scale /= mask.Give;
        mask.WorldPosition = target.ToWorld(target.Rect.Center);
    }

    /// <summary>The light has the shape of the thing, corners too, and leaves a little room around it. What has none lies in a round one.</summary>
    private (Picture Shape, Vec2 Size, Vec2 Scale) ShapeOf(Node target, TileGameGuideStepData step)
    {
        var (shape, scale) = (step.MaskShape ?? (target as Panel)?.Picture, target.WorldScale / WorldScale);
        return shape is null || (step.MaskShape is not null && step.MaskSize is not null)
            ? (shape ?? "ui/letter-back", step.MaskSize ?? target.RealSize * scale, Vec2.One)
            : (shape, target.RealSize + Around, scale);
    }

    /// <summary>A light that closes in. The lock ends with the guide at the latest.</summary>
    private IEnumerator<Wait> Zoom()
    {
        using var held = Stage.Input.LockPointer("a guide points at something");
        this.TweenValue(ZoomFrom * mask.Width, 0, ZoomTime, value => hole.Margin = value);
        yield return Wait.Seconds(ZoomTime);
    }

    private void GoOn(TileGameGuideStepData step, bool advance)
    {
        step.OnClickMaskAction?.Invoke();
        if (curStep + 1 >= guideSteps.Count) End();
        else if (advance) StartGuideByStep(curStep + 1);
    }

    private void End()
    {
        var finished = guideFinishCallBack;
        Active = false;
        Destroy();
        finished?.Invoke();
    }

    /// <summary>A button that doesn't give in: what lies in its light stays as it is.</summary>
    private sealed class Spot : Button
    {
        public float Give => PressScale;
    }
}
