using static Quillet.Engine.Anchor;

namespace Quillet.Game.Postcards;

/// <summary>The button that leads from the postcard event's map back to the main map. The back key does the same.</summary>
public sealed class GoldPigMapBackBtn : Component
{
    /// <summary>Further clicks within this number of seconds are ignored.</summary>
    private const float MinClickInterval = 2;

    private bool canClick = true;

    private static KeyEventManager Keys => AppFacade.Instance.GetKeyEventManager;

    public static Node Create()
    {
        var controller = new GoldPigMapBackBtn();
        return new Button
        {
            Name = "Back", Picture = Theme.Blue.Square, Icon = "ui/home", Size = (92, 92), Anchor = TopLeft, Position = (66, -66),
            Click = controller.QuitToMap,
            Components = [controller],
        };
    }

    protected override void OnStart() => Keys.AddBackPressListener(KeyEventManager.Priority.Normal, OnBackPressed);

    protected override void OnDestroy() =>
        Keys.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.Normal, OnBackPressed);

    private void QuitToMap()
    {
        if (!canClick) return;
        canClick = false;
        After(MinClickInterval, () => canClick = true);
        Sound.Instance?.PlayButton(Sound.Button.Default);
        GoldPigMapController.QuitToMap();
    }

    private bool OnBackPressed()
    {
        QuitToMap();
        return true;
    }
}
