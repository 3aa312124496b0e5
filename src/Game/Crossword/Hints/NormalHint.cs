namespace Quillet.Game;

/// <summary>Shows the next hidden letter.</summary>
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
        Show(cell);
        ReportDataManager.PlaySceneHintButtonClick(payType, _baseGame!.GetCompleteness(), WrongTimes);
        PlayerInfoUtils.usehint_All++;
        Data.PlayerData.WordWrongTimes = 0;
    }

    /// <summary>A letter that a video paid for.</summary>
    public void onAutoUseHint(string placement)
    {
        if (FindCell() is not { } cell) return;
        Show(cell);
        ReportUse(Const.NormalHintCostCount, Stock.FreeUseValue, 100);
    }

    protected override void OnStart() => EventDispatcher.AddEventListener<string>(GlobalEvents.AutoUseRewardNormalHint, onAutoUseHint);

    /// <summary>The first one of the first word that isn't found.</summary>
    private Cell? FindCell()
    {
        if (!CanHelp) return null;
        foreach (var word in _baseGame!.GetWordList())
            if (!word.hasFind && word.cellList.Find(static cell => !cell.isShown) is { } cell) return cell;
        return null;
    }

    private void Show(Cell cell)
    {
        cell.ShowHint(hintButton, HintType.NormalHint);
        cell.SetShown(0);
        _baseGame!.NewFindCellOperation(cell);
        Sound.instance?.Play(Sound.Others.Usehint, 1);
    }
}
