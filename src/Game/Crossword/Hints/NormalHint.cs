namespace Quillet.Game;

/// <summary>Reveals the next hidden letter on the board.</summary>
public sealed class NormalHint() : HintBase(PropType.normalHint, Theme.Gold, "ui/icon-hint")
{
    protected override void Use() => HintClick();

    public void HintClick()
    {
        if (FindCell() is not { } cell) return;
        if (!Pay(out var payType, out _))
        {
            ShowNotEnoughCoins();
            return;
        }
        Reveal(cell);
        ReportDataManager.PlaySceneHintButtonClick(payType, Board.GetCompleteness(), WrongWordCount);
        PlayerInfoUtils.usehint_All++;
        Data.PlayerData.WordWrongTimes = 0;
    }

    /// <summary>Reveals a letter as the reward for watching a video.</summary>
    private void RevealForVideo(string placement)
    {
        if (FindCell() is not { } cell) return;
        Reveal(cell);
        ReportUse(Const.NormalHintCostCount, Stock.FreeUseValue, percent: 100);
    }

    protected override void OnStart() =>
        EventDispatcher.AddEventListener<string>(GlobalEvents.AutoUseRewardNormalHint, RevealForVideo);

    /// <summary>Returns the cell of the first hidden letter in the first missing word.</summary>
    private Cell? FindCell()
    {
        if (!CanHelp) return null;
        foreach (var word in Board.GetWordList())
            if (!word.hasFind && word.cellList.Find(static cell => !cell.isShown) is { } cell) return cell;
        return null;
    }

    private void Reveal(Cell cell)
    {
        cell.ShowHint(hintButton, HintType.NormalHint);
        cell.SetShown(0);
        Board.NewFindCellOperation(cell);
        Sound.Instance?.Play(Sound.Others.Usehint, 1);
    }
}
