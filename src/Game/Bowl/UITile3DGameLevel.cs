namespace Quillet.Game.Bowl;

/// <summary>The page of the bowl game. It contains the 3D scene, the goals, the clock and the props.</summary>
public sealed partial class UITile3DGameLevel : LevelPage
{
    /// <summary>Time between a loss and the dialog, in which the player can see the full tray or the clock.</summary>
    private const float LossDelay = 0.7f;
    private const float FrostFadeDuration = 0.5f;

    private Tile3dController controller = null!;
    private Tile3dBoard board = null!;

    /// <summary>The rules of the level in play.</summary>
    public Tile3dController Controller => controller;
    public Tile3dBoard Board => board;

    public override void CloseButton() => LevelRun.AskToLeave(SlotFullPageMode.GoBack3D);

    protected override void OnBeginOpen(bool pIsBack)
    {
        var row = LevelRun.LevelConfig!;
        levelText.Text = string.Format(LanguageManager.Get("95004"), row.Id);
        var layout = int.Parse(row.Chessboard);
        var map = Tile3dResLoader.LoadMap(layout) ?? throw new FileNotFoundException($"There is no layout {layout}");
        StartLevel(layout, map, row.Time1);
        ShowGoals();
        props.Active = row.Id > 1;
        EventDispatcher.TriggerEvent(GlobalEvents.E_EnterActivityScene, "Tile");
    }

    protected override void OnOpened(bool pIsBack)
    {
        base.OnOpened(pIsBack);
        TryShowGuide();
    }

    protected override void OnBeginClose()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.E_LeaveActivityScene, "Tile");
        base.OnBeginClose();
    }

    protected override void OnUpdate()
    {
        if (controller is null) return;
        countDown.SetText(new CountDownTime((int)MathF.Ceiling(Math.Max(controller.RemainTime - 0.01f, 0))).WriteMinutes(stackalloc char[8]));
        var isFrozen = controller is { pauseTime: > 0, gameState: GameState.Ongoing };
        if (isFrozen != freezeSign.Active) ShowFrozen(isFrozen);
        if (isFrozen) freezeSign.Show(controller.pauseTime);
    }

    private void ShowFrozen(bool isFrozen)
    {
        freezeSign.Active = isFrozen;
        countDown.Color = isFrozen ? FreezeSign.IceColor : Color.White;
        frostOverlay.KillTweens();
        frostOverlay.FadeTo(isFrozen ? 1 : 0, FrostFadeDuration);
        if (isFrozen) freezeSign.PunchScale((0.2f, 0.2f), 0.3f, 2);
    }

    private void StartLevel(int layout, Tile3dLevelData map, int seconds)
    {
        var physics = new BowlPhysics(Tile3dResLoader.LoadSceneModel("bowl"), Tile3dResLoader.LoadSceneModel("walls"));
        controller = new(physics, Tile3dResLoader.LoadTileItem, new Random(Stage.Random.Between(0, int.MaxValue)))
        {
            GetSlotPosition = scene.Adapter.GetSlotPosition,
        };
        controller.goalCollectEvent += OnLevelGoalCollect;
        controller.levelSuccessEvent += _ => LevelRun.Win(LevelSuccess());
        controller.levelFailedEvent += _ => StartCoroutine(ShowLoss());
        controller.Matched += OnMatched;
        controller.Init(layout, map, seconds);
        scene.Adapter.sceneMoveEvent += controller.OnUpdateErase;
        board = scene.AddComponent(new Tile3dBoard(controller, scene, this));
        scene.BowlCamera.Add(new(Tile3dResLoader.LoadSceneModel("bowl")) { IsTouchable = false });
        scene.AddComponent(new ClickerTile3dBroadcaster(board.FindTile)
        {
            OnMouseUpListner = _OnMouseUp, OnMouseHoldDownListner = _OnMouseHoldDown, OnMouseLeaveListner = static tile => tile.OnMouseHoldLeave(),
        });
    }

    // ---- taps ----

    private void _OnMouseUp(TileEntity tile)
    {
        if (!controller.CanTakeTiles || !IsInForeground) return;
        Sound.instance?.Play(Sound.Tile.Tile_Brick_Click, 1);
        if (controller.TryTake(tile)) Stage.Input.IgnoreSecondClick(Stage.Input.Trail[^1]);
    }

    private void _OnMouseHoldDown(TileEntity tile)
    {
        if (controller.CanTakeTiles && IsInForeground && !controller.IsReverting(tile)) tile.OnMouseHoldDown();
    }

    // ---- events of the controller ----

    private void OnLevelGoalCollect(int level, string id)
    {
        UpdateCard();
        cards[id].Bounce();
    }

    private void OnMatched(System.Numerics.Vector3 position)
    {
        Sound.instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
        matchEffect.WorldPosition = Stage.UiCamera.FromScreen(scene.ForegroundCamera.ToScreen(position));
        matchEffect.Burst(18);
    }

    /// <summary>Waits until the last match has disappeared, and shows confetti. The win is already recorded.</summary>
    private IEnumerator<Wait> LevelSuccess()
    {
        yield return Wait.Seconds(1);
        confetti.Burst(90);
        yield return Wait.Seconds(1.1f);
    }

    /// <summary>Asks the player what to do after a loss, as soon as the page has been visible for a moment without another page above it.</summary>
    private IEnumerator<Wait> ShowLoss()
    {
        yield return Wait.For(WaitUninterrupted(LossDelay));
        OnLevelFailed();
    }

    private void OnLevelFailed()
    {
        var timeUp = controller.RemainTime <= 0.001f;
        var question = timeUp ? SlotFullPageMode.Tile3DTimeup : SlotFullPageMode.Tile3D;
        var missing = controller.GoalCards.SelectMany(static goal => Enumerable.Repeat(Tile3dResLoader.LoadSprite(goal.Key)!, Math.Max(goal.Value, 0)));
        LevelRun.Lose(question, controller.GetRemainItemCount(), () => PlayOn(timeUp), new([.. missing], "thing left", "things left"));
    }

    private void PlayOn(bool timeUp)
    {
        // Coins empty the tray. A prop returns only one tile, as it does during the game.
        if (!timeUp) controller.Revert(Hub.UseProp ? 1 : Tile3dConst.Capacity);
        // Also after a full tray, so that the player doesn't pay for only a few seconds.
        controller.RemainTime = Math.Max(controller.RemainTime, Tile3dConst.Tile3DTimeRemain);
        controller.PlayOn();
    }
}
