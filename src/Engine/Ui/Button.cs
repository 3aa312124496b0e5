namespace Quillet.Engine;

/// <summary>
/// Gives in a little under the pointer and springs back. Without a picture it is an invisible place to touch.
/// </summary>
public class Button : Surface, IPointerTarget
{
    private const float PressedSize = 0.92f, HoveredSize = 1.03f;

    private bool pressed, hovered;
    private double rested;
    private Tween? spring;

    public Button() => Touchable = true;

    /// <summary>A pill with a text, in one of the house's colours.</summary>
    public Button(Tone tone, string text, float textSize = 48) : this()
    {
        (Picture, DisabledPicture, Size) = (tone.Button, Theme.Grey.Button, (356, 114));
        Add(new Caption(text, textSize, tone) { Anchor = Anchor.Fill, Size = (-64, -24), Y = 2, MinTextSize = 16 });
    }

    /// <summary>Told of every click before the button's own answer. The game plays its sounds here.</summary>
    public static Action<Button>? AnyClicked { get; set; }

    public Action? Click { get; set; }
    /// <summary>Whether nobody should hear its clicks: to the eye it is no button.</summary>
    public bool Silent { get; set; }

    /// <summary>A sign or an icon in the middle, in its own size or in this one.</summary>
    public Picture? Icon { get; set; }
    public float IconSize { get; set; }

    /// <summary>What is shown while it can't be used; the usual picture, paler, if left out.</summary>
    public Picture? DisabledPicture { get; set; }

    /// <summary>For so many seconds after a click another one does nothing, so that a double click isn't two.</summary>
    public float ClickCooldown { get; init; }

    /// <summary>What is written on it.</summary>
    public string Text
    {
        get => FindLabel()?.Text ?? "";
        set => FindLabel()?.Text = value;
    }

    /// <summary>Whether it looks switched off, so that what is written on it loses its colour too.</summary>
    protected internal virtual bool LooksDisabled => !Interactable;

    /// <summary>What a click does, by hand or by code.</summary>
    public void Press()
    {
        AnyClicked?.Invoke(this);
        OnClick();
    }

    protected virtual void OnClick() => Click?.Invoke();

    protected internal override void Draw(Painter to, Vec2 size)
    {
        var (picture, color) = (Picture, Color);
        if (!Interactable)
        {
            Picture = DisabledPicture ?? picture;
            if (DisabledPicture is null) Color = color.Fade(0.5f);
        }
        DrawFace(to, size);
        (Picture, Color) = (picture, color);
        if (Icon is null) return;
        var icon = IconSize > 0 ? (IconSize, IconSize) : Icon.Size;
        to.Picture(Icon, new(GetRect(size).Center - icon / 2, icon), Interactable ? Color.White : Color.White.Fade(0.5f));
    }

    protected virtual void DrawFace(Painter to, Vec2 size) => base.Draw(to, size);

    /// <summary>As large for the pointer as it was before it gave in, so that a press at its edge is a click too.</summary>
    protected internal override bool ContainsPoint(Vec2 local, Vec2 size)
    {
        var center = GetRect(size).Center;
        return base.ContainsPoint(center + (local - center) * PressScale, size);
    }

    protected override void OnActiveChanged(bool alive)
    {
        if (alive) return;
        spring?.Kill();
        (PressScale, pressed) = (1, false);
    }

    protected override void OnCopied() => (PressScale, spring) = (1, null);

    void IPointerTarget.OnPress(Vec2 screen)
    {
        pressed = true;
        SpringTo(PressedSize, 0.07f, Ease.QuadOut);
    }

    void IPointerTarget.OnRelease(Vec2 screen, bool inside)
    {
        LetGo();
        if (!inside || Stage.Clock.RealTime < rested) return;
        rested = Stage.Clock.RealTime + ClickCooldown;
        Press();
        Stage.Input.RegisterClick(this);
    }

    void IPointerTarget.OnCancel() => LetGo();

    void IPointerTarget.OnEnter()
    {
        hovered = true;
        if (pressed) SpringTo(PressedSize, 0.07f, Ease.QuadOut);
        else if (!Stage.Input.IsPointerHeld && Input.IsInteractable(this)) SpringTo(HoveredSize, 0.12f, Ease.QuadOut);
    }

    void IPointerTarget.OnExit()
    {
        hovered = false;
        if (PressScale != 1) SpringTo(1, 0.2f, Ease.QuadOut);
    }

    private void LetGo()
    {
        pressed = false;
        SpringTo(hovered && Input.IsInteractable(this) ? HoveredSize : 1, 0.32f, Bounce);
    }

    private void SpringTo(float size, float seconds, Easing ease)
    {
        spring?.Kill();
        if (ActiveInHierarchy) spring = this.TweenValue(PressScale, size, seconds, value => PressScale = value).Ease(ease).InRealTime();
    }

    private static float Bounce(float t) => 1 - MathF.Exp(-3 * t) * MathF.Cos(t * 3.5f * MathF.PI) * (1 - t);

    private Label? FindLabel()
    {
        foreach (var child in ChildList)
            if (child is Label label) return label;
        return null;
    }
}
