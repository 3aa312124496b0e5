namespace Quillet.Game;

/// <summary>Reveals a letter of every missing word. The player has to unlock this hint first.</summary>
public sealed class MultiHint : HintBase
{
    /// <summary>The hint reveals at least this many letters. If fewer are hidden, it reveals all of them.</summary>
    private const int MinLetters = 6;

    private static readonly Color LockedColor = "#8fa6bd";

    public MultiHint() : base(PropType.multiHint, Theme.Green, "ui/icon-sparkles")
    {
        hintButton.Add(LockIcon);
        hintButton.Add(ClickSparks);
    }

    /// <summary>The lock on the button. It is visible until the player has unlocked the hint.</summary>
    public Node LockIcon { get; } = new Panel("Lock")
    {
        Picture = "ui/icon-lock", Size = (46, 46), Anchor = Anchor.Bottom, Y = 12,
    };

    public Particles ClickSparks { get; } = new("ClickEffect")
    {
        Picture = "ui/spark", Tints = [Color.White, "#fff3b0"], Lifetime = (0.4f, 0.8f), Speed = (140, 320), Drag = 3,
        ParticleSize = (16, 34), SizesOverLifetime = [1, 0],
    };

    protected override bool IsUnlocked => Data.SkillData.MultiHintUnlock;

    protected override void Use() => MultiHintClick();
    protected override void TakeFreeHint() => Data.SkillData.RemoveMultiHintCount(1);

    public override void InitStatus(BaseGame baseGame)
    {
        base.InitStatus(baseGame);
        ResetState();
    }

    /// <summary>Updates the lock, the colour and the number of hints on the button.</summary>
    public void ResetState()
    {
        LockIcon.Active = !IsUnlocked;
        hintButton.Color = IsUnlocked ? Color.White : LockedColor;
        CheckRemainCount();
    }

    public void MultiHintClick()
    {
        if (!IsUnlocked)
        {
            ShowIntroduction();
            return;
        }
        var cells = FindCells();
        if (cells.Count == 0) return;
        if (!Pay(out var payType, out var coins))
        {
            ShowNotEnoughCoins();
            return;
        }
        ClickSparks.Burst(18);
        if (PlayMode.Current.HasButterflies)
        {
            // Each butterfly caught because of this hint reveals another one. Afterwards, the level's usual chance applies again.
            Board.gameLevelData.ButterflyRate = GameLevelData.CertainButterflyRate;
            // Lock the letter wheel while the butterflies fly.
            Board.SetCantCtrl();
        }
        Reveal(cells);
        ReportDataManager.GamePlayBtnHintMulti(cells.Count, payType, Board.GetCompleteness(), WrongWordCount, Stock.Price);
        Data.PlayerData.WordWrongTimes = 0;
        Sound.Instance?.Play(Sound.Others.MultiHint, 1);
        EventDispatcher.TriggerEvent(GlobalEvents.GEUseProp, new UsePropInfo(PropId.Hint3, coins, 1));
    }

    private void Reveal(List<Cell> cells)
    {
        foreach (var cell in cells)
        {
            cell.ShowHint(hintButton, HintType.MultiHint);
            cell.SetHintShown();
        }
        Board.NewFindCellOperation(cells);
    }

    /// <summary>Opens the dialog that introduces the multi hint. Before the hint is unlocked, the dialog says at which level that happens.</summary>
    private static void ShowIntroduction()
    {
        // The dialog that introduces the hint may still be due, because another dialog was shown first in the level that unlocks the hint.
        var isDue = PlayMode.Current.GivesClassicTutorials && Data.LevelData.CurrentAbsLevel >= DueTutorial.FirstMultiHintLevel;
        var parameters = new DialogParams().putExtraBool(MultiHintGuideDialog.StaysLockedKey, !isDue);
        DialogController.Instance?.ShowDialog(DialogType.MultiHintGuideDialog, parameters);
    }

    /// <summary>Returns the cells whose letters the hint will reveal; empty if there are none.</summary>
    private List<Cell> FindCells()
    {
        if (!CanHelp) return [];
        var unfinishedWords = Board.GetUnFinishWord();
        return PlayMode.Current.HasButterflies ? FindButterfly(unfinishedWords) : FindLetterOfEachWord(unfinishedWords);
    }

    /// <summary>Returns the first cell that has a hidden letter and a butterfly; empty if there is none.</summary>
    private static List<Cell> FindButterfly(List<Word> words)
    {
        foreach (var cell in words.SelectMany(static word => word.cellList))
            if (!cell.isShown && cell.butterFly.Exists()) return [cell];
        return [];
    }

    /// <summary>Returns the cell of one hidden letter per word. If these are fewer than <see cref="MinLetters"/>, more cells are added.</summary>
    private static List<Cell> FindLetterOfEachWord(List<Word> words)
    {
        var cells = new List<Cell>();
        foreach (var word in words)
            if (word.cellList.Find(CanAdd) is { } cell) cells.Add(cell);
        foreach (var cell in words.SelectMany(static word => word.cellList))
            if (cells.Count < MinLetters && CanAdd(cell)) cells.Add(cell);
        return cells;

        // Words that cross share a cell, which must be added only once.
        bool CanAdd(Cell cell) => !cell.isShown && !cells.Contains(cell);
    }
}
