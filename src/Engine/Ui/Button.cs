namespace Quillet.Engine;

/// <summary>A button that shrinks a little while it is pressed. Without a picture, it is an invisible area that can be clicked.</summary>
public class Button : Surface, IPointerTarget
{
    private const float DisabledAlpha = 0.5f;

    private PressAnimation pressAnimation;

    /// <summary>Clicks before this time are ignored. In <see cref="Clock.RealTime"/>.</summary>
    private double cooldownEnd;

    public Button() => Touchable = true;

    /// <summary>A pill-shaped button with a text.</summary>
    public Button(Tone tone, string text, float textSize = 48) : this()
    {
        Picture = tone.Button;
        DisabledPicture = Theme.Grey.Button;
        Size = (356, 114);
        Add(new Caption(text, textSize, tone) { Anchor = Anchor.Fill, Size = (-64, -24), Y = 2, MinTextSize = 16 });
    }

    /// <summary>Called for every click on any button, before the button's own handler. The game uses this to play click sounds.</summary>
    public static Action<Button>? AnyClicked { get; set; }

    /// <summary>Called for every click. To do something while the button is held, check <see cref="Input.IsPressing"/> in each frame.</summary>
    public Action? Click { get; set; }

    /// <summary>Whether clicks make no sound, for click areas that don't look like buttons.</summary>
    public bool IsSilent { get; set; }

    /// <summary>A picture that is drawn in the middle of the button.</summary>
    public Picture? Icon { get; set; }

    /// <summary>Width and height of the icon; 0 for the picture's own size.</summary>
    public float IconSize { get; set; }

    /// <summary>The picture while the button is disabled. If null, the usual picture is shown half transparent.</summary>
    public Picture? DisabledPicture { get; set; }

    /// <summary>How many seconds must pass between two clicks. Earlier clicks are ignored, so that a double click counts once.</summary>
    public float ClickCooldown { get; init; }

    /// <summary>The text of the first label on the button.</summary>
    public string Text
    {
        get => FindLabel()?.Text ?? "";
        set => FindLabel()?.Text = value;
    }

    /// <summary>Whether the button looks as if it were switched off. Its caption then has a grey outline.</summary>
    protected internal virtual bool LooksDisabled => !Interactable;

    /// <summary>Calls the handlers of a click, including the one that plays the sound. The <see cref="ClickCooldown"/> doesn't matter.</summary>
    public void Press()
    {
        AnyClicked?.Invoke(this);
        OnClick();
    }

    protected virtual void OnClick() => Click?.Invoke();

    protected internal override void Draw(Painter painter, Vec2 size)
    {
        if (Interactable) DrawFace(painter, size, Picture, Color);
        else if (DisabledPicture is null) DrawFace(painter, size, Picture, Color.Fade(DisabledAlpha));
        else DrawFace(painter, size, DisabledPicture, Color);

        if (Icon is not null) DrawIcon(painter, Icon, GetRect(size).Center);
    }

    private void DrawIcon(Painter painter, Picture icon, Vec2 center)
    {
        var iconSize = IconSize > 0 ? (IconSize, IconSize) : icon.Size;
        var color = Interactable ? Color.White : Color.White.Fade(DisabledAlpha);
        painter.DrawPicture(icon, new(center - iconSize / 2, iconSize), color);
    }

    /// <summary>Draws the button without its icon.</summary>
    private protected virtual void DrawFace(Painter painter, Vec2 size, Picture? picture, Color color)
    {
        if (IsInView(painter, size)) DrawPanel(painter, size, picture, color);
    }

    /// <summary>
    /// Tests a point against the button's full size, even while the button is shrunk. Otherwise, a press at the edge wouldn't become a click.
    /// </summary>
    protected internal override bool ContainsPoint(Vec2 point, Vec2 size)
    {
        var center = GetRect(size).Center;
        return base.ContainsPoint(center + (point - center) * PressScale, size);
    }

    protected override void OnActiveChanged(bool isActive)
    {
        if (!isActive) pressAnimation.Stop(this);
    }

    protected override void OnCopied() => pressAnimation.OnCopied(this);

    void IPointerTarget.OnPress(Vec2 screenPosition) => pressAnimation.Press(this);

    void IPointerTarget.OnRelease(Vec2 screenPosition, bool isInside)
    {
        pressAnimation.Release(this);
        if (!isInside || Stage.Clock.RealTime < cooldownEnd) return;
        cooldownEnd = Stage.Clock.RealTime + ClickCooldown;
        Press();
        Stage.Input.RegisterClick(this);
    }

    void IPointerTarget.OnCancel() => pressAnimation.Release(this);
    void IPointerTarget.OnEnter() => pressAnimation.Enter(this);
    void IPointerTarget.OnExit() => pressAnimation.Leave(this);

    private Label? FindLabel()
    {
        foreach (var child in ChildList)
            if (child is Label label) return label;
        return null;
    }
}
