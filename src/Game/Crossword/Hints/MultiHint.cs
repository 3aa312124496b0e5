namespace Quillet.Game;

/// <summary>Shows a letter of every word at once. It has to be unlocked first.</summary>
public sealed class MultiHint : HintBase
{
    /// <summary>So many letters at least, if there are as many.</summary>
    private const int Fewest = 6;

    private static readonly Color unlockColor = "#8fa6bd";

    public MultiHint() : base(PropType.multiHint, Theme.Green, "ui/icon-sparkles")
    {
        hintButton.Add(unlockImage);
        hintButton.Add(_hintClickEffect);
    }

    /// <summary>The lock.</summary>
    public Node unlockImage { get; } = new Panel("Lock") { Picture = "ui/icon-lock", Size = (46, 46), Anchor = Anchor.Bottom, Y = 12 };

    public Particles _hintClickEffect { get; } = new("ClickEffect")
    {
        Picture = "ui/spark", Tints = [Color.White, "#fff3b0"], Lifetime = (0.4f, 0.8f), Speed = (140, 320), Drag = 3, PieceSize = (16, 34), SizesOverLifetime = [1, 0],
    };

    protected override bool IsUnlocked => Data.SkillData.MultiHintUnlock;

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
        unlockImage.Active = !IsUnlocked;
        hintButton.Color = IsUnlocked ? Color.White : unlockColor;
        CheckRemainCount();
    }

    public void MultiHintClick()
    {
        if (!IsUnlocked)
        {
            // Its level has come, but something else had the word.
            var isDue = PlayMode.Current.GivesClassicLessons && Data.LevelData.CurrentAbsLevel >= Pan.MultiHintUnlockLevel;
            DialogController.instance?.ShowDialog(DialogType.MultiHintGuideDialog, DialogShow.STACK,
                new DialogData { para = isDue ? "" : nameof(MultiHintClick) });
            return;
        }
        var cells = FindCells();
        if (cells.Count == 0) return;
        if (!Pay(out var payType, out var coins))
        {
            ShowNotEnoughCoins();
            return;
        }
        _hintClickEffect.Burst(18);
        if (PlayMode.Current.HasButterflies) FreeButterflies();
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

    /// <summary>One letter of each word that isn't found; if those are few, further ones. Where butterflies hide, the first of them.</summary>
    private List<Cell> FindCells()
    {
        if (!CanHelp) return [];
        var words = _baseGame!.GetUnFinishWord();
        if (PlayMode.Current.HasButterflies)
            return [.. words.SelectMany(static word => word.cellList).Where(static cell => !cell.isShown && cell.butterFly.Exists()).Take(1)];
        var cells = new List<Cell>();
        foreach (var word in words)
            if (word.cellList.Find(cell => IsFree(cell, cells)) is { } cell) cells.Add(cell);
        CompensatMHint(words, cells, Fewest - cells.Count);
        return cells;
    }

    /// <summary>Adds so many more, from the first word on.</summary>
    private static void CompensatMHint(List<Word> words, List<Cell> cells, int tipCount)
    {
        foreach (var cell in words.SelectMany(static word => word.cellList))
        {
            if (tipCount <= 0) return;
            if (!IsFree(cell, cells)) continue;
            cells.Add(cell);
            tipCount--;
        }
    }

    private static bool IsFree(Cell cell, List<Cell> taken) => !cell.isShown && !taken.Contains(cell);

    /// <summary>The butterfly that is shown brings another one for certain; the board's own chance is back when they rest.</summary>
    private void FreeButterflies()
    {
        _baseGame!.gameLevelData.ButterflyRate = int.MaxValue;
        _baseGame.SetCantCtrl();
    }
}
