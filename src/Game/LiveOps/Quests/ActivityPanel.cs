namespace Quillet.Game;

/// <summary>
/// Base class of the panels that open in front of the map. <see cref="MapActivityCanvas"/> shows one panel at a time, and destroys it when it has
/// faded out.
/// </summary>
public abstract class ActivityPanel(string title, Tone tone) : CardPanel(title, tone)
{
    private const float FadeDuration = 0.3f;

    /// <summary>The canvas that shows the panel. Null until the panel is shown.</summary>
    private MapActivityCanvas? canvas;

    /// <summary>Whether the panel has opened by itself, without a click by the player. Such a panel also closes by itself.</summary>
    protected bool WasOpenedAutomatically { get; private set; }

    protected bool IsClosing { get; private set; }

    /// <summary>Shows the panel on a canvas.</summary>
    /// <param name="isAutomatic">Whether the panel opens by itself, without a click by the player.</param>
    public void SetMapActivityCanvas(MapActivityCanvas canvas, bool isAutomatic)
    {
        this.canvas = canvas;
        WasOpenedAutomatically = isAutomatic;
        Card.Close = CloseButton;
        Node.Add(new Button { Name = "Beside", Anchor = Anchor.Fill, Color = Theme.Dimmer, Click = CloseButton }).MoveToBack();
        Node.Alpha = 0;
        Node.FadeTo(1, FadeDuration);
        EventDispatcher.TriggerEvent(GlobalEvents.ActivityPanelShowRubyState, false);
    }

    /// <summary>Fades the panel out. The canvas then shows the next panel in its queue.</summary>
    public void CloseButton()
    {
        if (IsClosing || canvas is null) return;
        IsClosing = true;
        Node.Interactable = false;
        Sound.Instance?.Play(Sound.Others.PanelClose, 1);
        Node.FadeTo(0, FadeDuration);
        After(FadeDuration, canvas.ClosePanel);
    }

    protected override void OnDestroy()
    {
        if (canvas is null) return;
        EventDispatcher.TriggerEvent(GlobalEvents.ActivityPanelShowRubyState, true);
        EventDispatcher.TriggerEvent(GlobalEvents.RedDot, true);
    }
}
