using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Shows the letter that the player picks. While they pick, all but the board lies in the dark; every way out puts the board
/// back and frees the wheel.
/// </summary>
public sealed class SpecificHint : HintBase
{
    private const float Darkness = 0.588f, DarkenTime = 0.3f, LightenTime = 0.4f;

    private readonly List<Cell> cellsHad = [];
    private Tween? rawImageFadeTween;

    public SpecificHint() : base(PropType.specificHint, Theme.Blue, "ui/icon-search")
    {
        // The pictures of a window that is wider than the game's column go dark too.
        _rawImage = new Panel("PickDark") { Anchor = Fill, Size = (4000, 0), Color = "#06203a", Alpha = 0, Touchable = true, Active = false };
        SpecialHintCloseButton = new()
        {
            Name = "PickClose", Picture = Theme.Coral.Round, Icon = "ui/close", IconSize = 48, Size = (116, 116), Active = false, Click = NoButtonClick,
        };
        _chooseALetter = new("Tap a square to see its letter", 30, Theme.Blue) { Name = "PickPrompt", Active = false };
    }

    /// <summary>Lies below the board while the player picks, above all else.</summary>
    public Node _rawImage { get; }
    /// <summary>Stands in the button's place while the player picks.</summary>
    public Button SpecialHintCloseButton { get; }
    public Caption _chooseALetter { get; }

    /// <summary>Whether the player picks now.</summary>
    public bool isActive { get; private set; }
    /// <summary>A lesson gives the next one away.</summary>
    public bool freeTime { get; set; }
    public Cell? selectedCell { get; private set; }

    private static LevelMaster Master => LevelMaster.instance;

    protected override void Use() => SpecificHintClick();

    public override void InitStatus(BaseGame baseGame)
    {
        CancelSpecificStatus();
        base.InitStatus(baseGame);
    }

    /// <summary>Lets the player pick a cell, or ends that.</summary>
    public void SpecificHintClick()
    {
        if (isActive)
        {
            CancelSpecificStatus();
            return;
        }
        if (!CanHelp || _baseGame!.GetUnShowedCells().Count == 0) return;
        if (freeTime || CanPay) Pick();
        else ShowNotEnoughCoins();
        ReportDataManager.GamePlayBtnHintSpecific(_baseGame.GetCompleteness(), WrongTimes);
    }

    /// <summary>The player tapped a cell.</summary>
    public void SpecificHintSelect(Cell cell)
    {
        if (!isActive || cell.isShown) return;
        selectedCell = cell;
        var free = freeTime;
        CancelSpecificStatus();
        YesButtonClick(cell, free);
        Sound.instance?.Play(Sound.Others.SpecificChangeCell, 1);
    }

    public void NoButtonClick()
    {
        Sound.instance?.PlayButton(Sound.Button.Default);
        if (!freeTime) CancelSpecificStatus();
    }

    public bool onBackPressed()
    {
        if (!isActive || StaticUI.Instance.isUserGuideShowing) return false;
        CancelSpecificStatus();
        return true;
    }

    /// <summary>Back to playing, from wherever the picking stood.</summary>
    public void CancelSpecificStatus()
    {
        if (!isActive) return;
        isActive = StaticUI.Instance.isSpecialHintShowing = false;
        StatusHighLight(false, 0);
        foreach (var cell in cellsHad) cell.ExitSpecificHintStatus();
        cellsHad.Clear();
        _baseGame!._pan.lineDrawer.canControl = true;
        hintButton.Active = true;
        SpecialHintCloseButton.Active = _chooseALetter.Active = _rawImage.Touchable = false;
        FadeTo(0, LightenTime).Then(() => _rawImage.Active = false);
        if (freeTime) _baseGame._userguid.InitUserGuide(UserGuid.GuideType.None);
        freeTime = false;
        CheckRemainCount();
    }

    /// <summary>Lifts the board above the dark, or puts it back to its place among its siblings.</summary>
    public void StatusHighLight(bool isHighLight, int childIndex)
    {
        if (!_baseGame.Exists()) return;
        if (isHighLight) Master.JoinPriorUIGroup(_baseGame.Node, 0);
        else Master.JoinBaseUIGroup(_baseGame.Node, childIndex);
    }

    protected override void OnStart() => AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.higher, onBackPressed);

    /// <summary>The window may change its shape meanwhile.</summary>
    protected override void OnUpdate()
    {
        if (isActive) SpecialHintCloseButton.WorldPosition = hintButton.WorldPosition;
    }

    protected override void OnDestroy()
    {
        AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.higher, onBackPressed);
        if (isActive) StaticUI.Instance.isSpecialHintShowing = false;
    }

    private void Pick()
    {
        isActive = StaticUI.Instance.isSpecialHintShowing = true;
        StatusHighLight(true, -1);
        _baseGame!._pan.lineDrawer.canControl = false;
        cellsHad.AddRange(_baseGame.GetUnShowedCells());
        foreach (var cell in cellsHad) cell.EnterSpecificStatus();
        OnUpdate();
        hintButton.Active = false;
        // In its lesson the player is to see how it goes on.
        SpecialHintCloseButton.Active = !freeTime;
        DoubleClickGuard.Protect(SpecialHintCloseButton);
        _chooseALetter.Active = _rawImage.Active = _rawImage.Touchable = true;
        FadeTo(Darkness, DarkenTime);
        Sound.instance?.Play(Sound.Others.SpecificHint, 1);
    }

    private void YesButtonClick(Cell cell, bool free)
    {
        var (payType, coins) = (HintPayType.FREE, 0);
        // The coins may have gone since the player began to pick.
        if (!free && !Pay(out payType, out coins))
        {
            ShowNotEnoughCoins();
            return;
        }
        var (completeness, wrong) = (_baseGame!.GetCompleteness(), WrongTimes);
        cell.ShowHint(hintButton, HintType.SpecificHint);
        cell.SetShown(0);
        _baseGame.NewFindCellOperation(cell);
        ReportDataManager.GamePlayBtnHintConfirm(payType, completeness, wrong);
        ReportDataManager.GamePlayBtnHint2Success(payType, completeness, wrong);
        ReportDataManager.Hint2_teach_confirm();
        Data.PlayerData.WordWrongTimes = 0;
        Sound.instance?.Play(Sound.Others.Usehint, 1);
        EventDispatcher.TriggerEvent(GlobalEvents.GEUseProp, new UsePropInfo(PropId.Hint2, coins, 1));
    }

    private Tween FadeTo(float alpha, float time)
    {
        rawImageFadeTween?.Kill();
        return rawImageFadeTween = _rawImage.FadeTo(alpha, time);
    }
}
