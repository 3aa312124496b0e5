namespace Quillet.Game;

/// <summary>Points a hand at the current level's button if the player doesn't click it for some seconds.</summary>
public sealed class LevelHand : Component
{
    private const float Delay = 5;

    private readonly GuideHand hand = new() { Active = false };
    private Coroutine? timer;

    protected override void OnCreate()
    {
        Node.Add(hand);
        EventDispatcher.AddEventListener(GlobalEvents.MapHandGuideShow, ShowLater);
        EventDispatcher.AddEventListener(GlobalEvents.MapHandGuideClose, Hide);
        ShowLater();
    }

    /// <summary>Shows the hand after <see cref="Delay"/>, unless something covers the map or the player doesn't need the hand.</summary>
    private void ShowLater()
    {
        if (StaticUI.Instance.HasSomethingShow() || DialogController.Instance is { Current: not null }) return;
        if (!UPlayerPrefs.GetBool(PrefKeys.NeedShowMapHand, false)) return;
        timer?.Stop();
        timer = After(Delay, Show);
    }

    private void Show()
    {
        hand.Active = true;
        hand.TapOn(Node);
    }

    private void Hide()
    {
        timer?.Stop();
        hand.Active = false;
    }
}
