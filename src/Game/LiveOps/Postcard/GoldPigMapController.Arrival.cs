namespace Quillet.Game.Postcards;

// What happens when the map opens: the paper plane flies to the player's level, earned gift boxes open, and a tutorial may follow.
public sealed partial class GoldPigMapController
{
    /// <summary>Durations and intervals in seconds.</summary>
    private const float CameraDuration = 0.9f, StopInterval = 0.13f;

    /// <summary>The layer above the map, with the buttons and the progress bar of caught pigs.</summary>
    private Node OverlayLayer => mainMask.Parent!;

    protected override void OnStart()
    {
        base.OnStart();
        if (locations.Length > 0) StartCoroutine(Arrive());
        else mainMask.Active = false;
    }

    private IEnumerator<Wait> Arrive()
    {
        try
        {
            var isFirstVisit = PostcardEvent.FirstEnter.Value && PostcardEvent.IsStart;
            var hiddenStops = isFirstVisit ? GetStopsAhead().ToList() : [];
            foreach (var stop in hiddenStops) stop.Node.Scale = Vec2.Zero;
            yield return Wait.Until(static () => !StaticUI.Instance.halloweenMapLoading.Inloading);
            yield return Wait.For(isFirstVisit ? IntroduceEvent(hiddenStops) : ContinueEvent());
        }
        finally { mainMask.Active = false; }
    }

    /// <summary>Shows the invitation to the postcard event and the stops on the map, then opens the first level.</summary>
    private IEnumerator<Wait> IntroduceEvent(List<GoldPigMapLevel> hiddenStops)
    {
        PostcardEvent.FirstEnter.Value = false;
        yield return Wait.For(ShowAndWait(new GoldPigMailDialog()));
        yield return Wait.For(ShowStops(hiddenStops));
        yield return Wait.For(LeaveMap());
    }

    /// <summary>Lets the paper plane fly to the player's level, and opens the gift boxes that the player has earned.</summary>
    private IEnumerator<Wait> ContinueEvent()
    {
        if (!HasWonAllLevels) FlyIn();
        yield return Wait.For(ShowGiftBoxes());
        while (PostcardEvent.UnopenedBoxLevel is { } level) yield return Wait.For(OpenGiftBox(level));
        var hasWonFirstLevel = PostcardEvent is { MapUnlockedLevel: 0, UnlockedLevel: 1 };
        PostcardEvent.MapUnlockedLevel = PostcardEvent.UnlockedLevel;
        yield return Wait.For(PostcardEvent.IsStart ? ShowTutorial(hasWonFirstLevel) : LeaveMap());
    }

    /// <summary>Opens the player's level, or the main map if all levels are won.</summary>
    private IEnumerator<Wait> LeaveMap()
    {
        // The player may have opened the shop during the animations. The scene only changes after the shop is closed.
        yield return Wait.Until(static () => !StaticUI.Instance.IsSceneCovered);
        // The player may have already pressed the button that leads back to the main map.
        if (SceneLoader.IsChangingScene) yield break;
        if (HasWonAllLevels) QuitToMap();
        else EnterLevel();
    }

    /// <summary>Lets the stops pop up one after the other.</summary>
    private IEnumerator<Wait> ShowStops(List<GoldPigMapLevel> stops)
    {
        Sound.Instance?.Play(Sound.Others.GoldPig_Map_Sow, 1);
        foreach (var stop in stops.Where(static stop => stop.Exists()))
        {
            stop.Node.ScaleTo(1, GoldPigMapLevel.PopDuration).Ease(Ease.BackOut);
            var isAboveScreen = GetScreenPosition(stop.Node.WorldPosition).Y > Stage.Screen.Size.Y;
            if (isAboveScreen) continue;
            Sound.Instance?.Play(Sound.Others.Butterfly_Map_Fall, 1);
            yield return Wait.Seconds(StopInterval);
        }
        yield return Wait.Seconds(GoldPigMapLevel.PopDuration);
    }

    // ---- the paper plane ----

    /// <summary>Lets the paper plane fly from the lower part of the screen to the player's level.</summary>
    private void FlyIn()
    {
        var start = GetWorldPoint((0, Stage.Screen.Size.Y / 6));
        Plane.FirstFlyIn(ToPlaneLayer(start), ToPlaneLayer(GetLevelPosition(CurLevelIndex)));
    }

    /// <summary>Lets the paper plane fly on to a level. The levels on its way are marked as won, and the postcards are unlocked.</summary>
    private IEnumerator<Wait> FlyOn(int level)
    {
        var stopsAhead = GetStopsAhead().ToList();
        CurLevelIndex = level;
        var passedStops = stopsAhead.TakeWhile(stop => IsReached(stop.NodeData)).ToList();
        var hasArrived = HasWonAllLevels;
        if (hasArrived) EndFlight();
        else
        {
            AutoMoveCamera(GetLevelPosition(level), CameraDuration);
            Plane.FlyTo(ToPlaneLayer(GetLevelPosition(level)), () => hasArrived = true);
        }
        foreach (var stop in passedStops)
        {
            if (stop.IsLevel)
            {
                if (!stop.IsCurrentLevel()) stop.PlayPassAni();
                continue;
            }
            var postcardY = ToPlaneLayer(stop.Node.WorldPosition).Y;
            yield return Wait.Until(() => hasArrived || Plane.Node.Y > postcardY);
            stop.PlayUnlockCardAni();
        }
        yield return Wait.Until(() => hasArrived);
        FindStop(level)?.PlayPassAni();
        foreach (var location in LoadedLocations) location.ShowProgress(atOnce: false);
    }

    /// <summary>Called when all levels are won. Hides the paper plane, and shows the postcard album at the end of the road.</summary>
    private void EndFlight()
    {
        Plane.StopRotate();
        if (LoadedPieces[^1] is GoldPigMapLocation { NextRoadPoint: null } lastLocation)
            AutoMoveCamera(lastLocation.AlbumPosition, CameraDuration);
    }

    /// <summary>Converts world coordinates to the coordinates of the layer that contains the paper plane.</summary>
    private static Vec2 ToPlaneLayer(Vec2 worldPosition) => worldPosition * CanvasUnitsPerWorldUnit;

    /// <summary>Opens a dialog and waits until it is closed.</summary>
    private static IEnumerator<Wait> ShowAndWait(Dialog dialog)
    {
        if (DialogController.Instance is not { } dialogs) yield break;
        dialogs.Open(dialog);
        yield return Wait.Until(() => !dialog.Exists());
    }
}
