namespace Quillet.Game;

/// <summary>The bulb: reveals the first hidden letter of the first missing word, in the order of the level's file.</summary>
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

    /// <summary>Returns the cell whose letter the hint reveals; null if the hint can't help.</summary>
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
