using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The magnifying glass: reveals a letter that the player chooses on the board. During the choice, everything except the board is darkened, and the wheel
/// is locked. <see cref="CancelSpecificStatus"/> ends this state, whether a letter was chosen or not.
/// </summary>
public sealed class SpecificHint : HintBase
{
    private const float DarkAlpha = 0.588f;
    private const float DarkenDuration = 0.3f;
    private const float LightenDuration = 0.4f;

    /// <summary>The cells with hidden letters from which the player can choose.</summary>
    private readonly List<Cell> pickableCells = [];

    private Tween? fadeTween;

    public SpecificHint() : base(PropType.specificHint, Theme.Blue, "ui/icon-search")
    {
        SpecialHintCloseButton = new()
        {
            Name = "PickClose", Picture = Theme.Coral.Round, Icon = "ui/close", IconSize = 48, Size = (116, 116),
            Active = false, Click = OnCancelClick,
        };
    }

    /// <summary>Darkens everything except the board while the player chooses a letter. Wider than the scene's frame, to cover the whole window.</summary>
    public Node _rawImage { get; } =
        new Panel("PickDark")
        {
            Anchor = Fill, Size = (4000, 0), Color = "#06203a", Alpha = 0, Touchable = true, Active = false,
        };

    /// <summary>Replaces the hint's button while the player chooses a letter. A click cancels the choice.</summary>
    public Button SpecialHintCloseButton { get; }

    /// <summary>The text that asks the player to choose a letter.</summary>
    public Caption _chooseALetter { get; } = new("Tap a square to see its letter", 30, Theme.Blue)
    {
        Name = "PickPrompt", Active = false,
    };

    /// <summary>Whether the player is choosing a letter.</summary>
    public bool isActive { get; private set; }

    /// <summary>Whether the next hint costs nothing, because a tutorial teaches it.</summary>
    public bool freeTime { get; set; }

    private static KeyEventManager? Keys => AppFacade.Instance.GetKeyEventManager;

    protected override void Use() => SpecificHintClick();

    public override void InitStatus(BaseGame baseGame)
    {
        CancelSpecificStatus();
        base.InitStatus(baseGame);
    }

    /// <summary>Lets the player choose a letter on the board. If the choice has already begun, it is cancelled.</summary>
    public void SpecificHintClick()
    {
        if (isActive)
        {
            CancelSpecificStatus();
            return;
        }
        if (!CanHelp || Board.GetUnShowedCells().Count == 0) return;
        if (freeTime || CanPay) StartPicking();
        else ShowNotEnoughCoins();
        ReportDataManager.GamePlayBtnHintSpecific(Board.GetCompleteness(), WrongWordCount);
    }

    /// <summary>Called when the player taps a cell. Reveals its letter.</summary>
    public void SpecificHintSelect(Cell cell)
    {
        if (!isActive || cell.isShown) return;
        // Read first, because CancelSpecificStatus resets freeTime.
        var isFree = freeTime;
        CancelSpecificStatus();
        PayAndReveal(cell, isFree);
        Sound.Instance?.Play(Sound.Others.SpecificChangeCell, 1);
    }

    /// <summary>Ends the choice of a letter, and lets the player continue the level.</summary>
    public void CancelSpecificStatus()
    {
        if (!isActive) return;
        SetActive(false);
        // Move the board back to its usual layer, where it is the first child.
        if (_baseGame.Exists()) LevelMaster.Instance.JoinBaseUIGroup(Board.Node, index: 0);
        foreach (var cell in pickableCells) cell.ExitSpecificHintStatus();
        pickableCells.Clear();
        Board.Parts.Wheel.lineDrawer.canControl = true;

        hintButton.Active = true;
        _chooseALetter.Active = false;
        SpecialHintCloseButton.Active = false;
        _rawImage.Touchable = false;
        FadeTo(0, LightenDuration).Then(() => _rawImage.Active = false);

        if (freeTime) Board.Parts.Tutorials.InitUserGuide(UserGuid.GuideType.None);
        freeTime = false;
        CheckRemainCount();
    }

    /// <summary>Cancels the choice of a letter when the player presses the back key. Returns whether there was anything to cancel.</summary>
    public bool OnBackPressed()
    {
        if (!isActive || StaticUI.Instance.isUserGuideShowing) return false;
        CancelSpecificStatus();
        return true;
    }

    protected override void OnStart() => Keys?.AddBackPressListener(KeyEventManager.Priority.Higher, OnBackPressed);

    protected override void OnUpdate()
    {
        if (isActive) PlaceCancelButton();
    }

    protected override void OnDestroy()
    {
        Keys?.RemoveBackPressListener(KeyEventManager.Priority.Higher, OnBackPressed);
        if (isActive) StaticUI.Instance.isSpecialHintShowing = false;
    }

    private void OnCancelClick()
    {
        Sound.Instance?.PlayButton(Sound.Button.Default);
        if (!freeTime) CancelSpecificStatus();
    }

    private void SetActive(bool isPicking)
    {
        isActive = isPicking;
        StaticUI.Instance.isSpecialHintShowing = isPicking;
    }

    private void StartPicking()
    {
        SetActive(true);
        // Move the board above the dark layer.
        LevelMaster.Instance.JoinPriorUIGroup(Board.Node, index: 0);
        Board.Parts.Wheel.lineDrawer.canControl = false;
        pickableCells.AddRange(Board.GetUnShowedCells());
        foreach (var cell in pickableCells) cell.EnterSpecificStatus();

        PlaceCancelButton();
        hintButton.Active = false;
        // The choice of a letter can't be cancelled while a tutorial teaches the hint.
        SpecialHintCloseButton.Active = !freeTime;
        DoubleClickGuard.Protect(SpecialHintCloseButton);
        _chooseALetter.Active = true;
        _rawImage.Active = true;
        _rawImage.Touchable = true;
        FadeTo(DarkAlpha, DarkenDuration);
        Sound.Instance?.Play(Sound.Others.SpecificHint, 1);
    }

    /// <summary>Keeps the cancel button at the position of the hint's button, which moves when the window changes its size.</summary>
    private void PlaceCancelButton() => SpecialHintCloseButton.WorldPosition = hintButton.WorldPosition;

    /// <summary>Takes the payment, unless the hint is free, and reveals the letter.</summary>
    private void PayAndReveal(Cell cell, bool isFree)
    {
        var payType = HintPayType.FREE;
        var coins = 0;
        // The player may have spent the coins while choosing a letter.
        if (!isFree && !Pay(out payType, out coins))
        {
            ShowNotEnoughCoins();
            return;
        }
        var completeness = Board.GetCompleteness();
        var wrongWords = WrongWordCount;
        Reveal(cell);
        ReportDataManager.GamePlayBtnHintConfirm(payType, completeness, wrongWords);
        ReportDataManager.GamePlayBtnHint2Success(payType, completeness, wrongWords);
        ReportDataManager.Hint2_teach_confirm();
        Data.PlayerData.WordWrongTimes = 0;
        Sound.Instance?.Play(Sound.Others.Usehint, 1);
        EventDispatcher.TriggerEvent(GlobalEvents.GEUseProp, new UsePropInfo(PropId.Hint2, coins, 1));
    }

    private void Reveal(Cell cell)
    {
        cell.ShowHint(hintButton, HintType.SpecificHint);
        cell.SetShown(0);
        Board.NewFindCellOperation(cell);
    }

    private Tween FadeTo(float alpha, float duration)
    {
        fadeTween?.Kill();
        fadeTween = _rawImage.FadeTo(alpha, duration);
        return fadeTween;
    }
}
