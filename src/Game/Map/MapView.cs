namespace Quillet.Game;

/// <summary>
/// Controls the world's name, the coins and the buttons around the map. The buttons slide in when the player comes to the map, and are hidden while a
/// panel is open.
/// </summary>
public sealed class MapView : Component
{
    /// <summary>How far the hidden buttons are moved out of the screen, in canvas units.</summary>
    private const float HiddenOffset = 330;

    private const float TitleFadeDuration = 0.5f, ShowDuration = 0.5f, HideDuration = 0.3f;

    /// <summary>Seconds from the player's arrival on the map until the first button slides in, and from then until the others do.</summary>
    private const float FirstPartDelay = 0.5f, OtherPartsDelay = 0.15f;

    /// <summary>The world whose name is shown, or is about to be shown.</summary>
    private MapWorldData? titleWorld;

    private Tween? titleTween;

    public required Label WorldName { get; init; }
    public required Node RubyBalanceTrans { get; init; }

    /// <summary>The buttons at the sides of the map, in the order in which they slide in. Their anchor says on which side they are.</summary>
    public required IReadOnlyList<Node> SlideAniList { get; init; }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener<float>(GlobalEvents.MapAlphaChange, OnMapAlphaChange);
        EventDispatcher.AddEventListener<MapWorldData>(GlobalEvents.SubWorldChanged, OnSubWorldChanged);
        EventDispatcher.AddEventListener<bool, bool>(GlobalEvents.RubyBalanceSet, OnSetRubyBalance);
        EventDispatcher.AddEventListener<bool>(GlobalEvents.ActivityPanelShowRubyState, OnActivityPanelChanged);
        // If the calendar of daily puzzles opens on arrival, the buttons don't slide in. They fade out, and in again when the calendar closes.
        if (!DailyPuzzle.HasJustBeenPlayed)
        {
            foreach (var part in SlideAniList) part.X = GetHiddenX(part);
            StartCoroutine(SlideIn());
        }
        ShowFirstWorldName();
        AppFacade.Instance.PushNotificationManager.OrNull()?.EnterMap();
    }

    /// <summary>Shows the name of the world at which the map opens. The map may then scroll on to a new world.</summary>
    private void ShowFirstWorldName()
    {
        if (titleWorld is not null) return;
        var worldIndex = LevelPositions.FromNumber(Data.LevelData.UnlockedMapLevel + 1).World;
        if (Data.MapData?.GetWorld(worldIndex) is { } world) OnSubWorldChanged(world);
    }

    /// <summary>Shows the name of the world. If another name is visible, that name fades out first.</summary>
    private void OnSubWorldChanged(MapWorldData world)
    {
        if (titleWorld?.WorldName == world.WorldName) return;
        var isFirst = titleWorld is null;
        titleWorld = world;
        titleTween?.Kill();
        if (isFirst)
        {
            WorldName.Text = world.WorldName;
            return;
        }
        titleTween = new Sequence(WorldName)
            .Append(WorldName.FadeTo(0, TitleFadeDuration / 2))
            .Append(() => WorldName.Text = titleWorld.WorldName)
            .Append(WorldName.FadeTo(1, TitleFadeDuration / 2));
    }

    private void OnMapAlphaChange(float alpha)
    {
        var isMapVisible = alpha > 0;
        // When a panel closes, the panel of an activity may already be open in its place. The side buttons then stay hidden.
        SetSidePartsVisible(isMapVisible && SceneComponents.Find<MapActivityCanvas>() is not { isShowing: true });
        WorldName.Parent!.FadeTo(isMapVisible ? 1 : 0, HideDuration);
    }

    private void OnSetRubyBalance(bool show, bool atOnce)
    {
        var x = show ? 0 : HiddenOffset;
        var duration = show ? ShowDuration : HideDuration;
        RubyBalanceTrans.MoveTo((x, RubyBalanceTrans.Y), atOnce ? 0 : duration);
    }

    /// <summary>Hides the side buttons and disables the coin balance while the panel of an activity is open.</summary>
    private void OnActivityPanelChanged(bool isClosed)
    {
        RubyBalanceTrans.Interactable = isClosed;
        SetSidePartsVisible(isClosed);
    }

    private void SetSidePartsVisible(bool isVisible)
    {
        foreach (var part in SlideAniList)
        {
            part.Interactable = isVisible;
            part.FadeTo(isVisible ? 1 : 0, HideDuration);
        }
    }

    private IEnumerator<Wait> SlideIn()
    {
        yield return Wait.Seconds(FirstPartDelay);
        Show(SlideAniList[0]);
        yield return Wait.Seconds(OtherPartsDelay);
        foreach (var part in SlideAniList.Skip(1)) Show(part);

        static void Show(Node part) => part.MoveTo((0, part.Y), ShowDuration).Ease(Ease.CubicOut);
    }

    private static float GetHiddenX(Node part) => part.Anchor.Min.X < 0.5f ? -HiddenOffset : HiddenOffset;
}
