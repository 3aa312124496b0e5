using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Reveals a letter that the player picks. During the choice, everything except the board is darkened and the wheel is locked.
/// <see cref="CancelSpecificStatus"/> undoes both, even if the player picks nothing.
/// </summary>
public sealed class SpecificHint : HintBase
{
    private const float DarkAlpha = 0.588f, DarkenDuration = 0.3f, LightenDuration = 0.4f;

    /// <summary>The hidden cells from which the player can choose.</summary>
    private readonly List<Cell> pickableCells = [];

    private Tween? fadeTween;

    public SpecificHint() : base(PropType.specificHint, Theme.Blue, "ui/icon-search")
    {
        // Wide enough to darken the window beyond the edges of the scene's frame.
        _rawImage = new Panel("PickDark") { Anchor = Fill, Size = (4000, 0), Color = "#06203a", Alpha = 0, Touchable = true, Active = false };
        SpecialHintCloseButton = new()
        {
            Name = "PickClose", Picture = Theme.Coral.Round, Icon = "ui/close", IconSize = 48, Size = (116, 116), Active = false, Click = OnCancelClick,
        };
        _chooseALetter = new("Tap a square to see its letter", 30, Theme.Blue) { Name = "PickPrompt", Active = false };
    }

    /// <summary>Darkens everything except the board while the player picks.</summary>
    public Node _rawImage { get; }

    /// <summary>Replaces the hint's button while the player picks, and cancels the choice.</summary>
    public Button SpecialHintCloseButton { get; }

    /// <summary>Asks the player to pick a cell.</summary>
    public Caption _chooseALetter { get; }

    /// <summary>Whether the player is picking a letter.</summary>
    public bool isActive { get; private set; }

    /// <summary>Whether the next hint costs nothing, because a lesson teaches it.</summary>
    public bool freeTime { get; set; }

    private static LevelMaster Master => LevelMaster.Instance;

    protected override void Use() => SpecificHintClick();

    public override void InitStatus(BaseGame baseGame)
    {
        CancelSpecificStatus();
        base.InitStatus(baseGame);
    }

    /// <summary>Lets the player pick a cell, or cancels that if it has begun already.</summary>
    public void SpecificHintClick()
    {
        if (isActive)
        {
            CancelSpecificStatus();
            return;
        }
        if (!CanHelp || _baseGame!.GetUnShowedCells().Count == 0) return;
        if (freeTime || CanPay) StartPicking();
        else ShowNotEnoughCoins();
        ReportDataManager.GamePlayBtnHintSpecific(_baseGame.GetCompleteness(), WrongWordCount);
    }

    /// <summary>Called when the player taps a cell.</summary>
    public void SpecificHintSelect(Cell cell)
    {
        if (!isActive || cell.isShown) return;
        // CancelSpecificStatus resets freeTime.
        var isFree = freeTime;
        CancelSpecificStatus();
        Reveal(cell, isFree);
        Sound.Instance?.Play(Sound.Others.SpecificChangeCell, 1);
    }

    private void OnCancelClick()
    {
        Sound.Instance?.PlayButton(Sound.Button.Default);
        if (!freeTime) CancelSpecificStatus();
    }

    /// <summary>Cancels the choice when the player presses the back key. Returns whether it did.</summary>
    public bool OnBackPressed()
    {
        if (!isActive || StaticUI.Instance.isUserGuideShowing) return false;
        CancelSpecificStatus();
        return true;
    }

    /// <summary>Ends the choice, whether a letter was picked or not, and lets the player continue.</summary>
    public void CancelSpecificStatus()
    {
        if (!isActive) return;
        isActive = StaticUI.Instance.isSpecialHintShowing = false;
        // The board is the first child of its usual layer.
        if (_baseGame.Exists()) Master.JoinBaseUIGroup(_baseGame.Node, index: 0);
        foreach (var cell in pickableCells) cell.ExitSpecificHintStatus();
        pickableCells.Clear();
        _baseGame!.Parts.Wheel.lineDrawer.canControl = true;
        hintButton.Active = true;
        _rawImage.Touchable = false;
        _chooseALetter.Active = false;
        SpecialHintCloseButton.Active = false;
        FadeTo(0, LightenDuration).Then(() => _rawImage.Active = false);
        if (freeTime) _baseGame.Parts.Lessons.InitUserGuide(UserGuid.GuideType.None);
        freeTime = false;
        CheckRemainCount();
    }

    protected override void OnStart() => AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.Higher, OnBackPressed);

    /// <summary>Keeps the cancel button over the hint's button when the window changes its size.</summary>
    protected override void OnUpdate()
    {
        if (isActive) SpecialHintCloseButton.WorldPosition = hintButton.WorldPosition;
    }

    protected override void OnDestroy()
    {
        AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.Higher, OnBackPressed);
        if (isActive) StaticUI.Instance.isSpecialHintShowing = false;
    }

    private void StartPicking()
    {
        isActive = StaticUI.Instance.isSpecialHintShowing = true;
        // This layer is above the dark one.
        Master.JoinPriorUIGroup(_baseGame!.Node, index: 0);
        _baseGame.Parts.Wheel.lineDrawer.canControl = false;
        pickableCells.AddRange(_baseGame.GetUnShowedCells());
        foreach (var cell in pickableCells) cell.EnterSpecificStatus();
        OnUpdate();
        hintButton.Active = false;
        // The lesson can't be cancelled.
        SpecialHintCloseButton.Active = !freeTime;
        DoubleClickGuard.Protect(SpecialHintCloseButton);
        _chooseALetter.Active = true;
        _rawImage.Active = true;
        _rawImage.Touchable = true;
        FadeTo(DarkAlpha, DarkenDuration);
        Sound.Instance?.Play(Sound.Others.SpecificHint, 1);
    }

    /// <summary>Takes the payment, unless the hint is free, and reveals the letter.</summary>
    private void Reveal(Cell cell, bool isFree)
    {
        var payType = HintPayType.FREE;
        var coins = 0;
        // The player may have spent the coins since the choice began.
        if (!isFree && !Pay(out payType, out coins))
        {
            ShowNotEnoughCoins();
            return;
        }
        var completeness = _baseGame!.GetCompleteness();
        var wrongWords = WrongWordCount;
        cell.ShowHint(hintButton, HintType.SpecificHint);
        cell.SetShown(0);
        _baseGame.NewFindCellOperation(cell);
        ReportDataManager.GamePlayBtnHintConfirm(payType, completeness, wrongWords);
        ReportDataManager.GamePlayBtnHint2Success(payType, completeness, wrongWords);
        ReportDataManager.Hint2_teach_confirm();
        Data.PlayerData.WordWrongTimes = 0;
        Sound.Instance?.Play(Sound.Others.Usehint, 1);
        EventDispatcher.TriggerEvent(GlobalEvents.GEUseProp, new UsePropInfo(PropId.Hint2, coins, 1));
    }

    private Tween FadeTo(float alpha, float duration)
    {
        fadeTween?.Kill();
        fadeTween = _rawImage.FadeTo(alpha, duration);
        return fadeTween;
    }
}
