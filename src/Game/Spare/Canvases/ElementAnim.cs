namespace Quillet.Game;

public enum PanelType { Activity, Pig, Rank }

/// <summary>Moves or fades a part of the user interface when its panel opens or closes.</summary>
public sealed class ElementAnim
{
    private const int Move = 0, Fade = 1;

    private BaseElementUI? ui;

    public PanelType type { get; init; }

    /// <summary>0 to move, 1 to fade.</summary>
    public int AnimType { get; init; }

    public void Init(BaseElementUI ui)
    {
        this.ui = ui;
        EventDispatcher.AddEventListener<PanelType, bool>(GlobalEvents.MapPanelAnim, Anim);
    }

    public void Destroy() => EventDispatcher.RemoveEventListener<PanelType, bool>(GlobalEvents.MapPanelAnim, Anim);

    public void Anim(PanelType type, bool inOut)
    {
        if (type != this.type || !ui.Exists()) return;
        if (AnimType == Move && inOut) ui.MoveIn();
        else if (AnimType == Move) ui.MoveOut();
        else if (AnimType == Fade && inOut) ui.FadeIn();
        else if (AnimType == Fade) ui.FadeOut();
    }
}
