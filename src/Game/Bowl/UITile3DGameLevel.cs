using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>The page of the bowl game. It contains the bowl, the goals, the clock, and buttons for helpers such as the magnet.</summary>
public sealed partial class UITile3DGameLevel : LevelPage
{
    /// <summary>
    /// The delay between a loss and the question whether to continue, in seconds. It gives the player time to see why the level is lost.
    /// </summary>
    private const float LossDelay = 0.7f;

    /// <summary>How long the last tiles take to disappear after a win, in seconds.</summary>
    private const float LastMatchDuration = 1;

    private const float ConfettiDuration = 1.1f;
    private const float FrostFadeDuration = 0.5f;

    /// <summary>The rules and the state of the current level.</summary>
    public Tile3dController Controller { get; private set; } = null!;

    public Tile3dBoard Board { get; private set; } = null!;

    public override void CloseButton() => LevelRun.AskToLeave(SlotFullPageMode.GoBack3D);

    protected override void OnBeginOpen(bool isReturning)
    {
        var row = LevelRun.LevelConfig!;
        levelText.Text = string.Format(LanguageManager.Get(TextId.LevelNumber), row.Id);
        var layoutId = int.Parse(row.Chessboard);
        var layout = Tile3dResLoader.LoadMap(layoutId) ?? throw new FileNotFoundException($"There is no layout {layoutId}");
        StartLevel(layoutId, layout, row.Time1);
        goalRow.Show(Controller.GoalCards);
        // The first level has no buttons for helpers. The second one explains them.
        propRow.Active = row.Id > 1;
        EventDispatcher.TriggerEvent(GlobalEvents.E_EnterActivityScene, "Tile");
    }

    protected override void OnOpened(bool isReturning)
    {
        base.OnOpened(isReturning);
        TryShowGuide();
    }

    protected override void OnBeginClose()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.E_LeaveActivityScene, "Tile");
        base.OnBeginClose();
    }

    protected override void OnUpdate()
    {
        if (Controller is null) return;
        var secondsLeft = (int)MathF.Ceiling(Math.Max(Controller.RemainTime - 0.01f, 0));
        timeText.SetText(new CountDownTime(secondsLeft).WriteMinutes(stackalloc char[8]));
        var isFrozen = Controller is { pauseTime: > 0, gameState: GameState.Ongoing };
        if (isFrozen != freezeSign.Active) ShowFrozen(isFrozen);
        if (isFrozen) freezeSign.Show(Controller.pauseTime);
    }

    private void ShowFrozen(bool isFrozen)
    {
        freezeSign.Active = isFrozen;
        timeText.Color = isFrozen ? FreezeSign.IceColor : Color.White;
        frostOverlay.KillTweens();
        frostOverlay.FadeTo(isFrozen ? 1 : 0, FrostFadeDuration);
        if (isFrozen) freezeSign.PunchScale((0.2f, 0.2f), 0.3f, 2);
    }

    private void StartLevel(int layoutId, Tile3dLevelData layout, int timeLimit)
    {
        Controller = CreateController();
        Controller.Init(layoutId, layout, timeLimit);
        scene.Adapter.sceneMoveEvent += Controller.OnUpdateErase;
        Board = scene.AddComponent(new Tile3dBoard(Controller, scene, this));
        scene.BowlCamera.Add(new(Tile3dResLoader.LoadSceneModel("bowl")) { IsTouchable = false });
        scene.AddComponent(new ClickerTile3dBroadcaster(Board.FindTile)
        {
            OnMouseUpListner = OnTileReleased,
            OnMouseHoldDownListner = OnTileHeld,
            OnMouseLeaveListner = static tile => tile.OnMouseHoldLeave(),
        });
    }

    private Tile3dController CreateController()
    {
        var physics = new BowlPhysics(Tile3dResLoader.LoadSceneModel("bowl"), Tile3dResLoader.LoadSceneModel("walls"));
        var random = new Random(Stage.Random.Between(0, int.MaxValue));
        var newController = new Tile3dController(physics, Tile3dResLoader.LoadTileItem, random);
        newController.Tray.GetSlotPosition = scene.Adapter.GetSlotPosition;
        newController.goalCollectEvent += OnGoalCountChanged;
        newController.levelSuccessEvent += _ => LevelRun.Win(CelebrateWin());
        newController.levelFailedEvent += _ => StartCoroutine(AskAfterLoss());
        newController.Matched += OnMatched;
        return newController;
    }

    // ---- taps ----

    private void OnTileReleased(TileEntity tile)
    {
        if (!Controller.CanTakeTiles || !IsInForeground) return;
        Sound.Instance?.Play(Sound.Tile.Tile_Brick_Click, 1);
        if (!Controller.TryTake(tile)) return;
        // If this was the first click of a double click, the second one must not take another tile.
        var clickPosition = Stage.Input.Trail[^1];
        Stage.Input.IgnoreSecondClick(clickPosition);
    }

    private void OnTileHeld(TileEntity tile)
    {
        if (Controller.CanTakeTiles && IsInForeground && !Controller.IsReverting(tile)) tile.OnMouseHoldDown();
    }

    // ---- events of the controller ----

    private void OnGoalCountChanged(int level, string kind)
    {
        goalRow.Refresh(Controller.GoalCards);
        goalRow.Bounce(kind);
    }

    private void OnMatched(Vector3 position)
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
        matchEffect.WorldPosition = Stage.UiCamera.FromScreen(scene.ForegroundCamera.ToScreen(position));
        matchEffect.Burst(18);
    }

    /// <summary>Shows confetti after a win, when the last tiles have disappeared.</summary>
    private IEnumerator<Wait> CelebrateWin()
    {
        yield return Wait.Seconds(LastMatchDuration);
        confetti.Burst(90);
        yield return Wait.Seconds(ConfettiDuration);
    }

    /// <summary>Asks the player after a loss whether to continue. If something covers the page, the question comes later.</summary>
    private IEnumerator<Wait> AskAfterLoss()
    {
        yield return Wait.For(WaitUninterrupted(LossDelay));
        var isTimeUp = Controller.IsTimeUp;
        var question = isTimeUp ? SlotFullPageMode.Tile3DTimeup : SlotFullPageMode.Tile3D;
        LevelRun.Lose(question, Controller.GetRemainItemCount(), () => PlayOn(isTimeUp), CreateLossSummary());
    }

    /// <summary>Lists the tiles that the player still needed to win.</summary>
    private LossSummary CreateLossSummary()
    {
        var missingTiles = new List<Picture>();
        foreach (var (kind, count) in Controller.GoalCards)
        {
            // The count is negative if the player has collected more tiles of this kind than necessary.
            if (count > 0) missingTiles.AddRange(Enumerable.Repeat(Tile3dResLoader.LoadSprite(kind)!, count));
        }
        return new(missingTiles, "thing left", "things left");
    }

    private void PlayOn(bool wasTimeUp)
    {
        // If the level was lost because the tray was full, empty the tray. If the player has paid with a helper instead of coins, only one tile returns
        // to the bowl.
        if (!wasTimeUp)
        {
            if (Hub.UseProp) Sound.Instance?.Play(Sound.Tile.Tile3D_recall, 1);
            Controller.ThrowTilesBack(Hub.UseProp ? 1 : Tile3dConst.Capacity);
        }
        // Also give the player enough time. Otherwise, they could lose again after a few seconds.
        Controller.RemainTime = Math.Max(Controller.RemainTime, Tile3dConst.Tile3DTimeRemain);
        Controller.PlayOn();
    }
}
