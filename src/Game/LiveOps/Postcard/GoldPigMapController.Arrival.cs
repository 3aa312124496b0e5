namespace Quillet.Game.Postcards;

// What happens when the postcard event's map opens: a paper plane flies to the player's level, and earned gift boxes open. The boxes' contents are credited
// before they are shown, so the player can leave at any time.
public sealed partial class GoldPigMapController
{
    /// <summary>Durations, delays and intervals in seconds.</summary>
    private const float BoxInterval = 0.3f, OpenBoxDelay = 0.4f, CameraDuration = 0.9f, StopInterval = 0.13f;

    private const float PigSize = 130, PigSpacing = 170;

    /// <summary>Only this number of gift boxes pop up one after the other. The remaining boxes then appear all at once.</summary>
    private const int AnimatedBoxes = 3;

    /// <summary>The maximum number of pigs that fly out of a gift box, even if the box contains more.</summary>
    private const int MaxFlyingPigs = 5;

    /// <summary>The layer above the map, with the buttons and the progress bar of caught pigs.</summary>
    private Node OverlayLayer => mainMask.Parent!;

    private IEnumerable<GoldPigMapLocation> LoadedLands => LoadedPieces.Cast<GoldPigMapLocation>();

    /// <summary>Opens the player's level, or tells the player that the postcard event has ended.</summary>
    public void EnterLevel()
    {
        if (!Journey.IsStart)
        {
            DialogController.Instance?.Open(new GoldPigEndDialog());
            return;
        }
        Sound.Instance?.Play(Sound.Others.Butterfly_Level_Select, 1);
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.GoldPig);
    }

    public static void QuitToMap()
    {
        Data.LevelData.Mode = PlayMode.Classic;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (lands.Length > 0) StartCoroutine(Arrive());
        else mainMask.Active = false;
    }

    /// <summary>
    /// Introduces the postcard event to new players. For all others, the paper plane flies to the player's level, and earned gift boxes open. After that, the
    /// player can click the map.
    /// </summary>
    private IEnumerator<Wait> Arrive()
    {
        try
        {
            var isNew = Journey.FirstEnter.Value && Journey.IsStart;
            var stops = isNew ? GetStopsAhead().ToList() : [];
            foreach (var stop in stops) stop.Node.Scale = Vec2.Zero;
            yield return Wait.Until(static () => !StaticUI.Instance.halloweenMapLoading.Inloading);
            if (isNew)
            {
                Journey.FirstEnter.Value = false;
                yield return Wait.For(ShowAndWait(new GoldPigMailDialog()));
                yield return Wait.For(ShowStops(stops));
                yield return Wait.For(LeaveMap());
                yield break;
            }
            if (!HasWonAllLevels) FlyIn();
            yield return Wait.For(ShowGiftBoxes());
            while (Journey.UnopenedBoxLevel is { } level) yield return Wait.For(OpenGiftBox(level));
            var hasWonFirstLevel = Journey is { MapUnlockedLevel: 0, UnlockedLevel: 1 };
            Journey.MapUnlockedLevel = Journey.UnlockedLevel;
            yield return Wait.For(Journey.IsStart ? ShowGuide(hasWonFirstLevel) : LeaveMap());
        }
        finally { mainMask.Active = false; }
    }

    /// <summary>Opens the player's level, or the main map if all levels are won.</summary>
    private IEnumerator<Wait> LeaveMap()
    {
        // The player may have opened the shop during the animations. The scene only changes after the shop is closed.
        yield return Wait.Until(static () => !StaticUI.Instance.IsSceneCovered);
        // The player may have already pressed the button that leads back to the main map.
        if (AppFacade.Instance.GetSceneLoadManager.IsChangingScene) yield break;
        if (HasWonAllLevels) QuitToMap();
        else EnterLevel();
    }

    /// <summary>On the player's first visit to the map, lets the levels and postcards pop up one after the other.</summary>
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

    /// <summary>Lets the paper plane fly from the lower part of the screen to the player's level.</summary>
    private void FlyIn()
    {
        var start = GetWorldPoint((0, Stage.Screen.Size.Y / 6));
        Plane.FirstFlyIn(ToPlaneLayer(start), ToPlaneLayer(GetLevelPosition(CurLevelIndex)));
    }

    /// <summary>Lets the gift boxes of the next levels pop up.</summary>
    private IEnumerator<Wait> ShowGiftBoxes()
    {
        foreach (var (i, stop) in GetStopsAhead().Where(static stop => stop.HasGift).ToList().Index())
        {
            stop.PlayBoxAppearAni();
            if (i < AnimatedBoxes) yield return Wait.Seconds(BoxInterval);
        }
        BoxAniOver = true;
    }

    /// <summary>Opens the gift box of a level, credits and shows its content, and then lets the paper plane fly on.</summary>
    private IEnumerator<Wait> OpenGiftBox(PostCardLevel level)
    {
        yield return Wait.Seconds(OpenBoxDelay);
        if (FindStop(level.AllLevelIndex) is { } stop) yield return Wait.For(stop.PlayOpenBoxAni());
        var barReward = Journey.Gift;
        var fullBars = Journey.OpenBox(level);
        var hiddenCoins = fullBars > 0 ? GoldPigGiftDialog.HideCoins(OverlayLayer, barReward, fullBars) : null;
        yield return Wait.For(ShowAndWait(new GoldPigGiftBoxDialog(level.Gift!)));
        yield return Wait.For(SendPigsToBar(Math.Min(level.Gift!.Pigs, MaxFlyingPigs)));
        if (hiddenCoins is not null)
        {
            pigProgress.ShowFull();
            yield return Wait.For(ShowAndWait(new GoldPigGiftDialog(barReward, fullBars, hiddenCoins)));
        }
        pigProgress.UpdateProgress();
        yield return Wait.For(FlyOn(Journey.UnopenedBoxLevel?.AllLevelIndex ?? Journey.UnlockedLevel));
    }

    /// <summary>Shows how the pigs from a gift box fly to the progress bar. The pigs are already stored.</summary>
    private IEnumerator<Wait> SendPigsToBar(int count)
    {
        var flights = new List<Coroutine>();
        var middle = (count - 1) / 2f;
        for (var i = 0; i < count; i++) flights.Add(StartCoroutine(SendPigToBar((i - middle) * PigSpacing)));
        foreach (var flight in flights) yield return Wait.For(flight);
    }

    /// <summary>Lets a pig appear near the middle of the screen and fly to the progress bar.</summary>
    /// <param name="startX">The pig's horizontal distance from the middle of the screen.</param>
    private IEnumerator<Wait> SendPigToBar(float startX)
    {
        var pig = GoldPig.Create();
        pig.SetparentTrans(OverlayLayer, PigSize, 0);
        pig.Node.X = startX;
        yield return Wait.For(StartCoroutine(pig.MoveBeCatched(OverlayLayer, pigProgress.Pig)));
        pigProgress.CatchPigAni();
        pig.Node.Destroy();
    }

    /// <summary>Lets the paper plane fly on to a level. The levels on its way are marked as won, and the postcards are unlocked.</summary>
    private IEnumerator<Wait> FlyOn(int level)
    {
        var stopsAhead = GetStopsAhead().ToList();
        CurLevelIndex = level;
        var passedStops = stopsAhead.TakeWhile(stop => IsReached(stop.NodeData)).ToList();
        var hasArrived = HasWonAllLevels;
        if (hasArrived)
        {
            Plane.StopRotate();
            if (LoadedPieces[^1] is GoldPigMapLocation { NextRoadPoint: null } lastLand) AutoMoveCamera(lastLand.AlbumPosition, CameraDuration);
        }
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
        foreach (var land in LoadedLands) land.ShowProgress(atOnce: false);
    }

    // ---- tutorials ----

    /// <summary>Shows one of the map's tutorials if the player hasn't seen it yet.</summary>
    /// <param name="hasWonFirstLevel">Whether the player has just won the first level. The tutorial then shows how to open the next one.</param>
    private IEnumerator<Wait> ShowGuide(bool hasWonFirstLevel)
    {
        if (HasWonAllLevels) yield break;
        if (hasWonFirstLevel)
            yield return Wait.For(PointAt(() => GetLevelPosition(CurLevelIndex), "Here is your next level. Tap it to play!", EnterLevel));
        else if (!Journey.MapGiftGuideShown.Value && FindNextGift() is { } giftStop)
        {
            Journey.MapGiftGuideShown.Value = true;
            yield return Wait.For(PointAt(() => giftStop.BoxPosition, "Gifts wait along the way. Win their levels, and they open!"));
        }
        else if (Journey.ShowMapGoldPigGuide && FindNextGoldPigs() is { } goldPigStop)
        {
            Journey.ShowMapGoldPigGuide = false;
            Journey.MapGoldPigGuideShown.Value = true;
            yield return Wait.For(PointAt(() => goldPigStop.Node.WorldPosition, $"More golden pigs hide in level {goldPigStop.GetLevelIndex() + 1}!"));
        }
        Journey.ShowMapGoldPigGuide = false;
    }

    /// <summary>Shows a tutorial that points at a place on the map, and waits until the player closes it.</summary>
    /// <param name="getPosition">Returns the place in world coordinates. Called in every frame, since the map can move.</param>
    private IEnumerator<Wait> PointAt(Func<Vec2> getPosition, string text, Action? click = null)
    {
        var guide = OverlayLayer.Add(new GoldPigMapGiftGuide(() => GetScreenPosition(getPosition()), text, click));
        yield return Wait.Until(() => !guide.ActiveInHierarchy);
    }

    /// <summary>Opens a dialog and waits until it is closed.</summary>
    private static IEnumerator<Wait> ShowAndWait(Dialog dialog)
    {
        if (DialogController.Instance is not { } dialogs) yield break;
        dialogs.Open(dialog);
        yield return Wait.Until(() => !dialog.Exists());
    }

    // ---- stops and positions ----

    /// <summary>Returns the levels and postcards from the player's level on, as far as their part of the map is loaded.</summary>
    private IEnumerable<GoldPigMapLevel> GetStopsAhead() =>
        LoadedLands.SelectMany(static land => land.Stops).SkipWhile(stop => stop.GetLevelIndex() != CurLevelIndex);

    private GoldPigMapLevel? FindNextGift() => GetStopsAhead().FirstOrDefault(static stop => stop.HasGift);

    /// <summary>Returns the next level with golden pigs after the player's level, or null if there is none.</summary>
    private GoldPigMapLevel? FindNextGoldPigs() =>
        GetStopsAhead().FirstOrDefault(static stop => stop.levelData is { HasGoldPig: true } && !stop.IsCurrentLevel());

    /// <summary>Returns the node of a level on the map, or null if this part of the map isn't loaded.</summary>
    private GoldPigMapLevel? FindStop(int level) =>
        LoadedLands.Select(land => land.GetLevelBtn(level)).FirstOrDefault(static stop => stop is not null);

    /// <summary>
    /// Returns a level's position in world coordinates. If the level's part of the map isn't loaded, the position is calculated from the heights of the
    /// parts below.
    /// </summary>
    private Vec2 GetLevelPosition(int level)
    {
        var landNumber = FindLocation(level);
        if (FindPiece(landNumber) is GoldPigMapLocation loadedLand) return loadedLand.GetLevelTrans(level);
        var firstLoaded = (GoldPigMapLocation)LoadedPieces[0];
        var y = firstLoaded.Node.WorldPosition.Y;
        for (var i = firstLoaded.Number; i < landNumber; i++) y += GetPieceHeight(i);
        var stopIndex = lands[landNumber].nodeDatas.FindIndex(node => node.AllLevelIndex == level);
        return new Vec2(0, y) + lands[landNumber].mapLocation.StopPositions[Math.Max(stopIndex, 0)] / PixelsPerUnit;
    }

    /// <summary>Converts world coordinates to the coordinates of the layer that contains the paper plane.</summary>
    private static Vec2 ToPlaneLayer(Vec2 worldPosition) => worldPosition * PixelsPerUnit;
}
