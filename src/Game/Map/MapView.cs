namespace Quillet.Game;

/// <summary>
/// Controls what surrounds the map: the world's name, the coins, and the buttons at both sides. The buttons slide in when the player comes
/// to the map, and are hidden while a panel is open.
/// </summary>
public sealed class MapView : Component
{
    /// <summary>In canvas units. How far hidden pieces move out of the screen.</summary>
    private const float HiddenOffset = 330;

    private const float TitleFadeDuration = 0.5f, ShowDuration = 0.5f, HideDuration = 0.3f;

    /// <summary>In seconds, from the arrival at the map until the first piece slides in, and from there until the others do.</summary>
    private const float FirstPieceDelay = 0.5f, OtherPiecesDelay = 0.15f;

    /// <summary>The world whose name is shown, or is about to be.</summary>
    private MapWorldData? titleWorld;

    private Tween? titleTween;

    public required Label WorldName { get; init; }
    public required Node RubyBalanceTrans { get; init; }

    /// <summary>The pieces at the sides, in the order in which they slide. Their anchor tells which side they are at.</summary>
    public required IReadOnlyList<Node> SlideAniList { get; init; }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener<float>(GlobalEvents.MapAlphaChange, OnMapAlphaChange);
        EventDispatcher.AddEventListener<MapWorldData>(GlobalEvents.SubWorldChanged, OnSubWorldChanged);
        EventDispatcher.AddEventListener<Vec2>(GlobalEvents.UnlockNewSubword, OnNewSubwordGuide);
        EventDispatcher.AddEventListener<bool, bool>(GlobalEvents.RubyBalanceSet, OnSetRubyBalance);
        EventDispatcher.AddEventListener<bool>(GlobalEvents.ActivityPanelShowRubyState, OnActivityPanelChanged);
        EventDispatcher.AddEventListener(GlobalEvents.UnlockNewSubwordComplete, OnUnlockNewSubwordComplete);
        // If the calendar of daily puzzles opens on arrival, it slides the pieces itself.
        if (Data.ProcessData is { dailyGetStar: -1, IntoMapShowDailyPanel: false })
        {
            foreach (var piece in SlideAniList) piece.X = GetHiddenX(piece);
            StartCoroutine(SlideInPieces());
        }
        // Starts with the world that the map shows first. The camera may then move on to a new one.
        var firstWorld = LevelData.FromAbsoluteLevel(Data.LevelData.UnlockedMapLevel + 1).World;
        if (titleWorld is null && Data.MapData?.GetWorld(firstWorld) is { } world) OnSubWorldChanged(world);
        AppFacade.Instance.PushNotificationManager.OrNull()?.EnterMap();
    }

    protected override void OnDestroy() => EventDispatcher.RemoveEventListener(GlobalEvents.UnlockNewSubwordComplete, OnUnlockNewSubwordComplete);

    /// <summary>Shows the world's name, with a fade if it replaces another one. A change during the fade replaces that fade.</summary>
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
        // When a tab's panel closes, an activity's panel may already be open in its place. The side buttons stay hidden then.
        SetPiecesVisible(isMapVisible && SceneComponents.Find<MapActivityCanvas>() is not { isShowing: true });
        WorldName.Parent!.FadeTo(isMapVisible ? 1 : 0, HideDuration);
    }

    private void OnSetRubyBalance(bool show, bool atOnce)
    {
        var duration = show ? ShowDuration : HideDuration;
        RubyBalanceTrans.MoveTo((show ? 0 : HiddenOffset, RubyBalanceTrans.Y), atOnce ? 0 : duration);
    }

    /// <summary>Hides the pieces at the sides while the panel of an activity is open, and disables the coins.</summary>
    private void OnActivityPanelChanged(bool isClosed)
    {
        RubyBalanceTrans.Interactable = isClosed;
        SetPiecesVisible(isClosed);
    }

    private void SetPiecesVisible(bool isVisible)
    {
        foreach (var piece in SlideAniList)
        {
            piece.Interactable = isVisible;
            piece.FadeTo(isVisible ? 1 : 0, HideDuration);
        }
    }

    private IEnumerator<Wait> SlideInPieces()
    {
        yield return Wait.Seconds(FirstPieceDelay);
        SlideIn(SlideAniList[0]);
        yield return Wait.Seconds(OtherPiecesDelay);
        foreach (var piece in SlideAniList.Skip(1)) SlideIn(piece);

        static void SlideIn(Node piece) => piece.MoveTo((0, piece.Y), ShowDuration).Ease(Ease.CubicOut);
    }

    private static float GetHiddenX(Node piece) => piece.Anchor.Min.X < 0.5f ? -HiddenOffset : HiddenOffset;

    // ---- new sub-worlds ----

    /// <summary>
    /// Starts the guide to the first level of the second sub-world. It is skipped if a panel or dialog is open, since a click there would end
    /// it unseen.
    /// </summary>
    private void OnNewSubwordGuide(Vec2 screenPosition)
    {
        if (StaticUI.Instance is { isMapSidebarShowing: true } or { IsSceneCovered: true } || !ArrivalPopups.TryReserve()) return;
        var map = MapWorld.Main!;
        var levelPosition = map.GetWorldPoint(screenPosition);
        Node.Add(SubGuideScript.Create(() => map.GetScreenPosition(levelPosition)));
    }

    /// <summary>Announces the garden that opens together with a new sub-world, once the gardens are unlocked.</summary>
    private static void OnUnlockNewSubwordComplete()
    {
        if (!Data.PlayerData.IsButterflyStart) return;
        var level = Data.LevelData;
        if (level.ButterflyUnlockSubworld < level.ButterflyTotalSubworlds)
        {
            Data.PlayerData.IsButterflyHasNewUnlock = true;
            // Otherwise only the gardens' button shows that there is a new one. The guide to the first daily puzzle has priority.
            var isBusy = StaticUI.Instance.HasSomethingShow() || level.CurrentAbsUnlockLevel == DailyPuzzle.UnlockLevel;
            // The dialog leads to the next garden to play, which may still be an older one.
            var isNextToPlay = level.ButterflyCurrentNeedPlaySubworld == level.ButterflyUnlockSubworld;
            var canAnnounce = Data.GuideData.ButterflyEnterBtnClicked.Value && !isBusy && isNextToPlay;
            if (canAnnounce && DialogController.Instance is { Current: null } dialogs && ArrivalPopups.TryReserve()) dialogs.Open(new ButterflyUnlockDialog());
        }
        EventDispatcher.TriggerEvent(GlobalEvents.ButterflyUnlockSubworld);
    }
}
