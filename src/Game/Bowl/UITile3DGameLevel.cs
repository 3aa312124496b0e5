namespace Quillet.Game.Bowl;

/// <summary>The page over the bowl: goals, clock, props, and the ways out of a level.</summary>
public sealed partial class UITile3DGameLevel : LevelPage
{
    /// <summary>How long a full tray or an empty clock is looked at before the question comes.</summary>
    private const float LossTime = 0.7f;
    private const float FrostTime = 0.5f;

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
        var frozen = controller is { pauseTime: > 0, gameState: GameState.Ongoing };
        if (frozen != frozenFor.Active) Freeze(frozen);
        if (frozen) frozenFor.Show(controller.pauseTime);
    }

    /// <summary>Frost grows from the edges of the page, and thaws.</summary>
    private void Freeze(bool on)
    {
        (frozenFor.Active, countDown.Color) = (on, on ? FreezeSign.IceColor : Color.White);
        frost.KillTweens();
        frost.FadeTo(on ? 1 : 0, FrostTime);
        if (on) frozenFor.PunchScale((0.2f, 0.2f), 0.3f, 2);
    }

    private void StartLevel(int layout, Tile3dLevelData map, int seconds)
    {
        var heap = new BowlPhysics(Tile3dResLoader.LoadScene("bowl"), Tile3dResLoader.LoadScene("walls"));
        controller = new(heap, Tile3dResLoader.LoadTileItem, new Random(Stage.Random.Between(0, int.MaxValue)))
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
        scene.BowlCamera.Add(new(Tile3dResLoader.LoadScene("bowl")) { Touchable = false });
        scene.AddComponent(new ClickerTile3dBroadcaster(board.FindTile)
        {
            OnMouseUpListner = _OnMouseUp, OnMouseHoldDownListner = _OnMouseHoldDown, OnMouseLeaveListner = static tile => tile.OnMouseHoldLeave(),
        });
    }

    // ---- taps ----

    private void _OnMouseUp(TileEntity tile)
    {
        if (!controller.TakesTaps || !IsInForeground) return;
        Sound.instance?.Play(Sound.Tile.Tile_Brick_Click, 1);
        if (controller.TryTake(tile)) Stage.Input.IgnoreSecondClick(Stage.Input.Trail[^1]);
    }

    private void _OnMouseHoldDown(TileEntity tile)
    {
        if (controller.TakesTaps && IsInForeground && !controller.IsReverting(tile)) tile.OnMouseHoldDown();
    }

    // ---- what the rules tell ----

    private void OnLevelGoalCollect(int level, string id)
    {
        UpdateCard();
        cards[id].Bounce();
    }

    private void OnMatched(System.Numerics.Vector3 place)
    {
        Sound.instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
        effect.WorldPosition = Stage.UiCamera.FromScreen(scene.HandCamera.ToScreen(place));
        effect.Burst(18);
    }

    /// <summary>The level is the player's already; the last three still vanish.</summary>
    private IEnumerator<Wait> LevelSuccess()
    {
        yield return Wait.Seconds(1);
        confetti.Burst(90);
        yield return Wait.Seconds(1.1f);
    }

    /// <summary>The question comes when the loss was seen, and waits for whatever else is asked.</summary>
    private IEnumerator<Wait> ShowLoss()
    {
        yield return Wait.For(WaitUninterrupted(LossTime));
        OnLevelFailed();
    }

    private void OnLevelFailed()
    {
        var timeUp = controller.RemainTime <= 0.001f;
        var missing = controller.GoalCards.SelectMany(static goal => Enumerable.Repeat(Tile3dResLoader.LoadSprite(goal.Key)!, Math.Max(goal.Value, 0)));
        LevelRun.Lose(timeUp ? SlotFullPageMode.Tile3DTimeup : SlotFullPageMode.Tile3D, controller.GetRemainItemCount(), () =>
        {
            // Coins empty the tray; a prop does no more than in play.
            if (!timeUp) controller.Revert(Hub.UseProp ? 1 : Tile3dConst.Capacity);
            // A full tray in the last seconds costs the same, and brings as much.
            controller.RemainTime = Math.Max(controller.RemainTime, Tile3dConst.Tile3DTimeRemain);
            controller.PlayOn();
        }, new([.. missing], "thing left", "things left"));
    }
}
