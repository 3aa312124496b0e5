namespace Quillet.Game.Postcards;

// What happens when the player has arrived.
public sealed partial class GoldPigMapController
{
    private const float BoxPause = 0.3f, BeforeBox = 0.4f, CameraTime = 0.9f, StopPause = 0.13f;
    private const float PigSide = 130, PigApart = 170;
    private const int BoxesInTurn = 3, MostPigs = 5;

    /// <summary>To the player's level, unless the journey has ended.</summary>
    public void EnterLevel()
    {
        if (!Trip.IsStart)
        {
            DialogController.instance?.Open(new GoldPigEndDialog());
            return;
        }
        Sound.instance?.Play(Sound.Others.Butterfly_Level_Select, 1);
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
        if (locations.Length > 0) StartCoroutine(Arrive());
        else mainMask.Active = false;
    }

    private IEnumerator<Wait> Arrive()
    {
        try
        {
            var isNew = Trip.FirstEnter.Value && Trip.IsStart;
            var stops = isNew ? Ahead().ToList() : [];
            foreach (var stop in stops) stop.Node.Scale = Vec2.Zero;
            yield return Wait.Until(static () => !StaticUI.Instance.halloweenMapLoading.Inloading);
            if (isNew)
            {
                Trip.FirstEnter.Value = false;
                yield return Wait.For(Show(new GoldPigMailDialog()));
                yield return Wait.For(Appear(stops));
                yield return Wait.For(LeadOn());
                yield break;
            }
            if (!passAllLevel) FlyIn();
            yield return Wait.For(PlayBoxAni());
            while (Trip.UnopenedBoxLevel is { } earned) yield return Wait.For(OpenGiftBox(earned));
            var begins = Trip is { MapUnlockedLevel: 0, UnlockedLevel: 1 };
            Trip.MapUnlockedLevel = Trip.UnlockedLevel;
            yield return Wait.For(Trip.IsStart ? Guide(begins) : LeadOn());
        }
        finally { mainMask.Active = false; }
    }

    private IEnumerator<Wait> LeadOn()
    {
        // The way to the shop is open meanwhile, and nobody is led away from there.
        yield return Wait.Until(static () => !StaticUI.Instance.IsSceneCovered);
        // Who has turned back meanwhile gets home.
        if (AppFacade.Instance.GetSceneLoadManager.IsChangingScene) yield break;
        if (passAllLevel) QuitToMap();
        else EnterLevel();
    }

    /// <summary>To whoever comes for the first time, the way shows itself stop by stop.</summary>
    private IEnumerator<Wait> Appear(List<GoldPigMapLevel> stops)
    {
        Sound.instance?.Play(Sound.Others.GoldPig_Map_Sow, 1);
        foreach (var stop in stops.Where(static stop => stop.Exists()))
        {
            stop.Node.ScaleTo(1, GoldPigMapLevel.PopDuration).Ease(Ease.BackOut);
            if (GetScreenPosition(stop.Node.WorldPosition).Y > Stage.Screen.Size.Y) continue;
            Sound.instance?.Play(Sound.Others.Butterfly_Map_Fall, 1);
            yield return Wait.Seconds(StopPause);
        }
        yield return Wait.Seconds(GoldPigMapLevel.PopDuration);
    }

    private void FlyIn() => plane.FirstFlyIn(InSky(GetWorldPoint((0, Stage.Screen.Size.Y / 6))), InSky(PlaceOf(CurLevelIndex)));

    /// <summary>The next boxes pop up one after the other, all others at once.</summary>
    private IEnumerator<Wait> PlayBoxAni()
    {
        var turn = 0;
        foreach (var stop in Ahead().Where(static stop => stop.HasGift).ToList())
        {
            stop.PlayBoxAppearAni();
            if (turn++ < BoxesInTurn) yield return Wait.Seconds(BoxPause);
        }
        BoxAniOver = true;
    }

    /// <summary>What is in it is the player's once the lid is open. Then the plane flies on.</summary>
    private IEnumerator<Wait> OpenGiftBox(PostCardLevel earned)
    {
        yield return Wait.Seconds(BeforeBox);
        if (StopOf(earned.AllLevelIndex) is { } stop) yield return Wait.For(stop.PlayOpenBoxAni());
        var (gift, full) = (Trip.Gift, Trip.OpenBox(earned));
        var held = full > 0 ? GoldPigGiftDialog.HideCoins(mainMask.Parent!, gift, full) : null;
        yield return Wait.For(Show(new GoldPigGiftBoxDialog(earned.gift!)));
        yield return Wait.For(CatchPigs(Math.Min(earned.gift!.pig, MostPigs)));
        if (held is not null)
        {
            pigProgress.ShowFull();
            yield return Wait.For(Show(new GoldPigGiftDialog(gift, full, held)));
        }
        pigProgress.UpdateProgress();
        yield return Wait.For(FlyOn(Trip.UnopenedBoxLevel?.AllLevelIndex ?? Trip.UnlockedLevel));
    }

    /// <summary>Pigs out of a box fly to the others. They are counted already.</summary>
    private IEnumerator<Wait> CatchPigs(int count)
    {
        var flights = Enumerable.Range(0, count).Select(i => StartCoroutine(CatchPig((i - (count - 1) / 2f) * PigApart))).ToList();
        foreach (var flight in flights) yield return Wait.For(flight);
    }

    private IEnumerator<Wait> CatchPig(float place)
    {
        var (sky, pig) = (mainMask.Parent!, GoldPig.Create());
        pig.SetparentTrans(sky, PigSide, 0);
        pig.Node.X = place;
        yield return Wait.For(StartCoroutine(pig.MoveBeCatched(sky, pigProgress.Pig)));
        pigProgress.CatchPigAni();
        pig.Node.Destroy();
    }

    /// <summary>Levels that the plane passes are done, and postcards get their colours.</summary>
    private IEnumerator<Wait> FlyOn(int level)
    {
        var ahead = Ahead().ToList();
        CurLevelIndex = level;
        var passed = ahead.TakeWhile(stop => IsReached(stop.NodeData)).ToList();
        var there = passAllLevel;
        if (there)
        {
            plane.StopRotate();
            if (LoadedPieces[^1] is GoldPigMapLocation { NextRoadPoint: null } end) AutoMoveCamera(end.AlbumPosition, CameraTime);
        }
        else
        {
            AutoMoveCamera(PlaceOf(level), CameraTime);
            plane.FlyTo(InSky(PlaceOf(level)), () => there = true);
        }
        foreach (var stop in passed)
        {
            if (stop.IsLevel)
            {
                if (!stop.IsCurrentLevel()) stop.PlayPassAni();
                continue;
            }
            var place = InSky(stop.Node.WorldPosition).Y;
            yield return Wait.Until(() => there || plane.Node.Y > place);
            stop.PlayUnlockCardAni();
        }
        yield return Wait.Until(() => there);
        StopOf(level)?.PlayPassAni();
        foreach (var land in LoadedPieces.Cast<GoldPigMapLocation>()) land.ShowProgress(atOnce: false);
    }

    // ---- what is told once ----

    /// <param name="begins">The first level has just been won. It had opened by itself.</param>
    private IEnumerator<Wait> Guide(bool begins)
    {
        if (passAllLevel) yield break;
        if (begins) yield return Wait.For(Point(() => PlaceOf(CurLevelIndex), "Here is your next level. Tap it to play!", EnterLevel));
        else if (!Trip.MapGiftGuideShown.Value && Ahead().FirstOrDefault(static stop => stop.HasGift) is { } box)
        {
            Trip.MapGiftGuideShown.Value = true;
            yield return Wait.For(Point(() => box.BoxPosition, "Gifts wait along the way. Win their levels, and they open!"));
        }
        else if (Trip.ShowMapGoldPigGuide && Ahead().FirstOrDefault(stop => stop.levelData is { HasGoldPig: true } && !stop.IsCurrentLevel()) is { } golden)
        {
            Trip.ShowMapGoldPigGuide = false;
            Trip.MapGoldPigGuideShown.Value = true;
            yield return Wait.For(Point(() => golden.Node.WorldPosition, $"More golden pigs hide in level {golden.GetLevelIndex() + 1}!"));
        }
        Trip.ShowMapGoldPigGuide = false;
    }

    private IEnumerator<Wait> Point(Func<Vec2> place, string text, Action? touched = null)
    {
        var guide = mainMask.Parent!.Add(new GoldPigMapGiftGuide(() => GetScreenPosition(place()), text, touched));
        yield return Wait.Until(() => !guide.ActiveInHierarchy);
    }

    // ---- where things are ----

    private static IEnumerator<Wait> Show(Dialog dialog)
    {
        if (DialogController.instance is not { } dialogs) yield break;
        dialogs.Open(dialog);
        yield return Wait.Until(() => !dialog.Exists());
    }

    /// <summary>The stops from the player's level on, as far as they exist.</summary>
    private IEnumerable<GoldPigMapLevel> Ahead() =>
        LoadedPieces.Cast<GoldPigMapLocation>().SelectMany(static land => land.Stops).SkipWhile(stop => stop.GetLevelIndex() != CurLevelIndex);

    private GoldPigMapLevel? StopOf(int level) =>
        LoadedPieces.Cast<GoldPigMapLocation>().Select(land => land.GetLevelBtn(level)).FirstOrDefault(static stop => stop is not null);

    /// <summary>Where a level lies, also while its land doesn't exist.</summary>
    private Vec2 PlaceOf(int level)
    {
        var (number, known) = (FindLocation(level), (GoldPigMapLocation)LoadedPieces[0]);
        if (FindPiece(number) is GoldPigMapLocation there) return there.GetLevelTrans(level);
        var y = known.Node.WorldPosition.Y;
        for (var i = known.number; i < number; i++) y += GetPieceHeight(i);
        var stop = locations[number].nodeDatas.FindIndex(node => node.AllLevelIndex == level);
        return new Vec2(0, y) + locations[number].mapLocation.StopPositions[Math.Max(stop, 0)] / PixelsPerUnit;
    }

    private static Vec2 InSky(Vec2 world) => world * PixelsPerUnit;
}
