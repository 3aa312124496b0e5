namespace Quillet.Game;

/// <summary>Reveals a letter of every unfinished word. The player has to unlock this hint first.</summary>
public sealed class MultiHint : HintBase
{
    /// <summary>The hint reveals at least this many letters, or all hidden ones if there are fewer.</summary>
    private const int MinLetters = 6;

    private static readonly Color LockedColor = "#8fa6bd";

    public MultiHint() : base(PropType.multiHint, Theme.Green, "ui/icon-sparkles")
    {
        hintButton.Add(LockIcon);
        hintButton.Add(ClickSparks);
    }

    /// <summary>The lock on the button.</summary>
    public Node LockIcon { get; } = new Panel("Lock") { Picture = "ui/icon-lock", Size = (46, 46), Anchor = Anchor.Bottom, Y = 12 };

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

    /// <summary>Updates the lock, the colour and the count on the button.</summary>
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
        if (PlayMode.Current.HasButterflies) GuaranteeNextButterfly();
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

    /// <summary>Opens the dialog that introduces the hint or, before its level, says when it will be unlocked.</summary>
    private static void ShowIntroduction()
    {
        // The introduction is due here if another dialog has come first in the level where the hint should have been introduced.
        var isDue = PlayMode.Current.GivesClassicLessons && Data.LevelData.CurrentAbsLevel >= Pan.MultiHintUnlockLevel;
        var data = new DialogData { Text = isDue ? "" : nameof(MultiHintClick) };
        DialogController.Instance?.ShowDialog(DialogType.MultiHintGuideDialog, DialogShow.STACK, data);
    }

    /// <summary>Returns the cells whose letters the hint reveals. Empty if there are none.</summary>
    private List<Cell> FindCells()
    {
        if (!CanHelp) return [];
        var unfinishedWords = Board.GetUnFinishWord();
        return PlayMode.Current.HasButterflies ? FindButterfly(unfinishedWords) : FindLetterOfEachWord(unfinishedWords);
    }

    /// <summary>Returns the first hidden letter with a butterfly on it.</summary>
    private static List<Cell> FindButterfly(List<Word> words) =>
        [.. words.SelectMany(static word => word.cellList).Where(static cell => !cell.isShown && cell.butterFly.Exists()).Take(1)];

    /// <summary>Returns a hidden letter of each word, and more letters if these are fewer than <see cref="MinLetters"/>.</summary>
    private static List<Cell> FindLetterOfEachWord(List<Word> words)
    {
        var cells = new List<Cell>();
        foreach (var word in words)
            if (word.cellList.Find(CanAdd) is { } cell) cells.Add(cell);
        foreach (var cell in words.SelectMany(static word => word.cellList))
            if (cells.Count < MinLetters && CanAdd(cell)) cells.Add(cell);
        return cells;

        // Words that cross have a cell in common.
        bool CanAdd(Cell cell) => !cell.isShown && !cells.Contains(cell);
    }

    /// <summary>Makes sure that the butterfly which the hint catches reveals another one. Afterwards the level's own rate applies again.</summary>
    private void GuaranteeNextButterfly()
    {
        Board.gameLevelData.ButterflyRate = int.MaxValue;
        Board.SetCantCtrl();
    }
}
