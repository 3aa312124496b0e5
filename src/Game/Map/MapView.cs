namespace Quillet.Game;

/// <summary>
/// What stands around the map: the world's name, the coins, and at both sides the doors to everything else. They slide in
/// on arrival and make room for panels.
/// </summary>
public sealed class MapView : Component
{
    private const float Outside = 330, FadeTime = 0.5f, InTime = 0.5f, OutTime = 0.3f, ShowDelay = 0.5f, Between = 0.15f;

    /// <summary>How many pieces move together, one group after the other.</summary>
    private static readonly int[] SlideSliceNum = [1, 9, 8];

    private MapWorldData? titled;
    private Tween? turning;
    private Coroutine? sliding;

    public required Label WorldName { get; init; }
    public required Node RubyBalanceTrans { get; init; }
    /// <summary>Pieces at the sides, in the order in which they move. Each knows by its anchor to which side it belongs.</summary>
    public required IReadOnlyList<Node> SlideAniList { get; init; }

    /// <summary>Slides the pieces in or out.</summary>
    public void HandleShouldHide(bool show, float delay)
    {
        sliding?.Stop();
        sliding = StartCoroutine(SlideOpt(show, show ? delay + ShowDelay : delay));
    }

    public void SlideOptAtOnce(bool isIn)
    {
        foreach (var piece in SlideAniList) piece.X = isIn ? 0 : Away(piece);
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener<float>(GlobalEvents.MapAlphaChange, OnMapAlphaChange);
        EventDispatcher.AddEventListener<MapWorldData>(GlobalEvents.SubWorldChanged, OnSubWorldChanged);
        EventDispatcher.AddEventListener<Vec2>(GlobalEvents.UnlockNewSubword, OnNewSubwordGuide);
        EventDispatcher.AddEventListener<bool, bool>(GlobalEvents.RubyBalanceSet, OnSetRubyBalance);
        EventDispatcher.AddEventListener<bool>(GlobalEvents.ActivityPanelShowRubyState, RubyState);
        EventDispatcher.AddEventListener(GlobalEvents.UnlockNewSubwordComplete, OnUnlockNewSubwordComplete);
        // The calendar moves them itself when it opens on arrival.
        if (Data.ProcessData is { dailyGetStar: -1, IntoMapShowDailyPanel: false })
        {
            SlideOptAtOnce(false);
            HandleShouldHide(true, 0);
        }
        // Where the map begins: it may still go on to a new land.
        if (Data.MapData?.GetWorld(LevelData.FromAbsoluteLevel(Data.LevelData.UnlockedMapLevel + 1).World) is { } world && titled is null) OnSubWorldChanged(world);
        AppFacade.Instance.PushNotificationManager.OrNull()?.EnterMap();
    }

    protected override void OnDestroy() => EventDispatcher.RemoveEventListener(GlobalEvents.UnlockNewSubwordComplete, OnUnlockNewSubwordComplete);

    /// <summary>However fast the player turns back, the name ends as that of the land in the middle.</summary>
    private void OnSubWorldChanged(MapWorldData world)
    {
        if (titled?.WorldName == world.WorldName) return;
        var first = titled is null;
        titled = world;
        turning?.Kill();
        if (first) WorldName.Text = world.WorldName;
        else turning = new Sequence(WorldName).Append(WorldName.FadeTo(0, FadeTime / 2))
            .Append(() => WorldName.Text = titled.WorldName).Append(WorldName.FadeTo(1, FadeTime / 2));
    }

    private void OnMapAlphaChange(float alpha)
    {
        // Panels lie over the name; the doors at the sides would be in their way. An activity's own panel may have taken the tab's place.
        var doors = alpha > 0 && SceneComponents.Find<MapActivityCanvas>() is not { isShowing: true };
        foreach (var piece in SlideAniList)
        {
            piece.Interactable = doors;
            piece.FadeTo(doors ? 1 : 0, OutTime);
        }
        WorldName.Parent!.FadeTo(alpha > 0 ? 1 : 0, OutTime);
    }

    private void OnSetRubyBalance(bool show, bool atOnce) =>
        RubyBalanceTrans.MoveTo((show ? 0 : Outside, RubyBalanceTrans.Y), atOnce ? 0 : show ? InTime : OutTime);

    /// <summary>Nothing at the sides can be used while an activity's panel is open, or looks out from under it.</summary>
    private void RubyState(bool show)
    {
        RubyBalanceTrans.Interactable = show;
        foreach (var piece in SlideAniList)
        {
            piece.Interactable = show;
            piece.FadeTo(show ? 1 : 0, OutTime);
        }
    }

    private IEnumerator<Wait> SlideOpt(bool isIn, float delay)
    {
        yield return Wait.Seconds(delay);
        var next = 0;
        foreach (var count in SlideSliceNum)
        {
            foreach (var piece in SlideAniList.Skip(next).Take(count))
                piece.MoveTo((isIn ? 0 : Away(piece), piece.Y), isIn ? InTime : OutTime).Ease(isIn ? Ease.CubicOut : Ease.CubicIn);
            next += count;
            if (next >= SlideAniList.Count) yield break;
            yield return Wait.Seconds(Between);
        }
    }

    private static float Away(Node piece) => piece.Anchor.Min.X < 0.5f ? -Outside : Outside;

    // ---- what a new sub-world brings ----

    /// <summary>Once, at the second sub-world. Who has opened something meanwhile knows their way, and would end it there unseen.</summary>
    private void OnNewSubwordGuide(Vec2 screen)
    {
        if (StaticUI.Instance is { isMapSidebarShowing: true } or { IsSceneCovered: true } || !ArrivalPopups.TryClaim()) return;
        var (map, level) = (MapWorld.main!, MapWorld.main!.GetWorldPoint(screen));
        Node.Add(SubGuideScript.Create(() => map.GetScreenPosition(level)));
    }

    /// <summary>With each sub-world another garden of butterflies has opened, once the player knows them.</summary>
    private static void OnUnlockNewSubwordComplete()
    {
        if (!Data.PlayerData.IsButterflyStart) return;
        var level = Data.LevelData;
        if (level.ButterflyUnlockSubworld < level.ButterflyTotalSubworlds)
        {
            Data.PlayerData.IsButterflyHasNewUnlock = true;
            // Whoever is greeted already, as by the first puzzle of the day, sees it at the door.
            var greeted = StaticUI.Instance.HasSomethingShow() || level.CurrentAbsUnlockLevel == DailyPuzzle.UnlockLevel;
            // And so does whom a visit would lead to what is left in an older one.
            var leadsThere = level.ButterflyCurrentNeedPlaySubworld == level.ButterflyUnlockSubworld;
            if (Data.GuideData.ButterflyEnterBtnClicked.Value && !greeted && leadsThere && DialogController.instance is { current: null } dialogs
                && ArrivalPopups.TryClaim())
            {
                dialogs.Open(new ButterflyUnlockDialog());
            }
        }
        EventDispatcher.TriggerEvent(GlobalEvents.ButterflyUnlockSubworld);
    }
}
