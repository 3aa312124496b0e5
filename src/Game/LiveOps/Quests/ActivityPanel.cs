namespace Quillet.Game;

/// <summary>
/// A panel that lies over the map, one at a time: <see cref="MapActivityCanvas"/> shows it, and it asks to be closed. A tab of the side
/// bar can have it as well.
/// </summary>
public abstract class ActivityPanel(string title, Tone tone) : CardPanel(title, tone)
{
    private const float FadeTime = 0.3f;

    private MapActivityCanvas? canvas;

    /// <summary>Nobody asked for it, so it also has to close by itself.</summary>
    protected bool WasOpenedAutomatically { get; private set; }
    protected bool IsClosing { get; private set; }

    public void SetMapActivityCanvas(MapActivityCanvas canvas, bool byItself)
    {
        (this.canvas, WasOpenedAutomatically) = (canvas, byItself);
        Card.Close = CloseButton;
        Node.Add(new Button { Name = "Beside", Anchor = Anchor.Fill, Color = Theme.Dimmer, Click = CloseButton }).ToBack();
        Node.Alpha = 0;
        Node.FadeTo(1, FadeTime);
        EventDispatcher.TriggerEvent(GlobalEvents.ActivityPanelShowRubyState, false);
    }

    /// <summary>Fades out and makes room for the next one.</summary>
    public void CloseButton()
    {
        if (IsClosing || canvas is null) return;
        IsClosing = true;
        Node.Interactable = false;
        Sound.instance?.Play(Sound.Others.PanelClose, 1);
        Node.FadeTo(0, FadeTime);
        After(FadeTime, canvas.ClosePanel);
    }

    protected override void OnDestroy()
    {
        if (canvas is null) return;
        EventDispatcher.TriggerEvent(GlobalEvents.ActivityPanelShowRubyState, true);
        EventDispatcher.TriggerEvent(GlobalEvents.RedDot, true);
    }
}
