namespace Quillet.Game;

/// <summary>Shows a letter of every word at once. It has to be unlocked first.</summary>
public sealed class MultiHint : HintBase
{
    /// <summary>So many letters at least, if there are as many.</summary>
    private const int Fewest = 6;

    private static readonly Color unlockColor = "#8fa6bd";

    public MultiHint() : base(PropType.multiHint, Theme.Green, "ui/icon-sparkles") => hintButton.Add(unlockImage);

    /// <summary>The lock.</summary>
    public Node unlockImage { get; } = new Panel("Lock") { Picture = "ui/icon-lock", Size = (46, 46), Anchor = Anchor.Bottom, Y = 12 };

    protected override bool Unlocked => Data.SkillData.MultiHintUnlock;

    protected override void Use() => MultiHintClick();
    protected override void TakeFreeHint() => Data.SkillData.RemoveMultiHintCount(1);

    public override void InitStatus(BaseGame baseGame)
    {
        base.InitStatus(baseGame);
        ResetState();
    }

    /// <summary>Shows whether it is unlocked.</summary>
    public void ResetState()
    {
        unlockImage.Active = !Unlocked;
        hintButton.Color = Unlocked ? Color.White : unlockColor;
        CheckRemainCount();
    }

    public void MultiHintClick()
    {
        if (!Unlocked)
        {
            DialogController.instance?.ShowDialog(DialogType.MultiHintGuideDialog, DialogShow.STACK, new DialogData { para = nameof(MultiHintClick) });
            return;
        }
        var cells = FindCells();
        if (cells.Count == 0) return;
        if (!Pay(out var payType, out var coins))
        {
            AskForCoins();
            return;
        }
        foreach (var cell in cells)
        {
            cell.ShowHint(hintButton, HintType.MultiHint);
            cell.SetHintShown();
        }
        _baseGame!.NewFindCellOperation(cells);
        ReportDataManager.GamePlayBtnHintMulti(cells.Count, payType, _baseGame.GetCompleteness(), WrongTimes, Stock.Price);
        Data.PlayerData.WordWrongTimes = 0;
        Sound.instance?.Play(Sound.Others.MultiHint, 1);
        EventDispatcher.TriggerEvent(GlobalEvents.GEUseProp, new UsePropInfo(PropId.Hint3, coins, 1));
    }

    /// <summary>One letter of each word that isn't found; if those are few, further ones from the first word on.</summary>
    private List<Cell> FindCells()
    {
        var cells = new List<Cell>();
        if (!CanHelp) return cells;
        var words = _baseGame!.GetUnFinishWord();
        foreach (var word in words)
            if (word.cellList.Find(IsFree) is { } cell) cells.Add(cell);
        foreach (var cell in words.SelectMany(static word => word.cellList))
            if (cells.Count < Fewest && IsFree(cell)) cells.Add(cell);
        return cells;

        bool IsFree(Cell cell) => !cell.isShown && !cells.Contains(cell);
    }
}
