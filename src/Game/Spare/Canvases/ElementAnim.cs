/*
 * Each instance listens for one panel's changes and animates one view in response. Init stores the
 * view and subscribes to the MapPanelAnim event, whose handler picks one of four view animations
 * from Type and the event's flag. BaseUIManager calls Init when it starts and Destroy, which ends
 * the subscription, when it is destroyed.
 */
namespace Quillet.Game;

public enum PanelType { Activity, Pig, Rank }

public enum ElementAnimationType { Move, Fade }

/// <summary>Moves or fades a part of the user interface when its panel opens or closes.</summary>
public sealed class ElementAnim
{
    private BaseElementUI? element;

    public PanelType Panel { get; init; }
    public ElementAnimationType Type { get; init; }

    public void Init(BaseElementUI element)
    {
        this.element = element;
        EventDispatcher.AddEventListener<PanelType, bool>(GlobalEvents.MapPanelAnim, OnPanelChanged);
    }

    public void Destroy() => EventDispatcher.RemoveEventListener<PanelType, bool>(GlobalEvents.MapPanelAnim, OnPanelChanged);

    private void OnPanelChanged(PanelType panel, bool showsElement)
    {
        // The event reaches every subscribed instance, so other panels are filtered out here.
        if (panel != Panel || !element.Exists()) return;
        switch (Type, showsElement)
        {
            case (ElementAnimationType.Move, true):
                element.MoveIn();
                break;
            case (ElementAnimationType.Move, false):
                element.MoveOut();
                break;
            case (ElementAnimationType.Fade, true):
                element.FadeIn();
                break;
            default:
                element.FadeOut();
                break;
        }
    }
}
