namespace Quillet.Game;

/// <summary>Whose elements come and go together.</summary>
public enum PanelType { Activity, Pig, Rank }

/// <summary>Lets an element of the home screen come and go on the event "MapPanelAnim", when that names its panel.</summary>
public sealed class ElementAnim
{
    public const int Move = 0, Fade = 1;

    private BaseElementUI? ui;

    public PanelType type { get; init; }
    /// <summary>Whether it moves or fades; anything else has it stay.</summary>
    public int AnimType { get; init; }

    public void Init(BaseElementUI element)
    {
        ui = element;
        EventDispatcher.AddEventListener<PanelType, bool>(GlobalEvents.MapPanelAnim, Anim);
    }

    public void Destroy() => EventDispatcher.RemoveEventListener<PanelType, bool>(GlobalEvents.MapPanelAnim, Anim);

    public void Anim(PanelType panel, bool inOut)
    {
        if (panel != type || ui.OrNull() is not { } element) return;
        if (AnimType == Move && inOut) element.MoveIn();
        else if (AnimType == Move) element.MoveOut();
        else if (AnimType == Fade && inOut) element.FadeIn();
        else if (AnimType == Fade) element.FadeOut();
    }
}
