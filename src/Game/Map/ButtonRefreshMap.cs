namespace Quillet.Game;

/// <summary>The button that scrolls the map back to the current level. It is only visible while that level is out of view.</summary>
public sealed class ButtonRefreshMap : MyButton
{
    private const float FadeDuration = 0.4f;

    public static Button Create() => new()
    {
        Name = "BackToLevel", Picture = Theme.Gold.Round, Icon = "ui/pin", Size = (96, 96), Alpha = 0, Interactable = false, IgnoresPointer = true,
        Components = [new ButtonRefreshMap()],
    };

    public override void OnButtonClick() => SceneComponents.Find<LongMap>()?.ResetOldPostion(2);

    protected override void OnStart()
    {
        base.OnStart();
        EventDispatcher.AddEventListener<bool>(GlobalEvents.MapCurrentLevelVisible, OnLevelVisible);
    }

    private void OnLevelVisible(bool isVisible)
    {
        Node.FadeTo(isVisible ? 0 : 1, FadeDuration);
        Node.Interactable = !isVisible;
        Node.IgnoresPointer = isVisible;
    }
}
