namespace Quillet.Game;

/// <summary>
/// A panel that lies over the map, one at a time: <see cref="MapActivityCanvas"/> shows it, and it asks to be closed. A tab of the side
/// bar can have it as well.
/// </summary>
public abstract class ActivityPanel(string title, Tone tone) : CardPanel(title, tone)
{
    private const float FadeTime = 0.3f;

    private MapActivityCanvas? canvas;
    private bool closing;

    public void SetMapActivityCanvas(MapActivityCanvas canvas)
    {
        this.canvas = canvas;
        Card.Close = CloseButton;
        Node.Add(new Button { Name = "Beside", Anchor = Anchor.Fill, Color = Theme.Dimmer, Sound = "", Click = CloseButton }).ToBack();
        Node.Alpha = 0;
        Node.FadeTo(1, FadeTime);
        EventDispatcher.TriggerEvent(GlobalEvents.ActivityPanelShowRubyState, false);
    }

    /// <summary>Fades out and makes room for the next one.</summary>
    public void CloseButton()
    {
        if (closing || canvas is null) return;
        closing = true;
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
