namespace Quillet.Game;

// Saves the progress of the newest level, and restores it. The progress is kept until the next level becomes the newest.
public partial class ClassicGame
{
    // The saved progress of a word has one of these characters per letter. A hidden letter may have an item on it, such as a coin.
    internal const char HiddenLetter = '0';
    public const char ShownLetter = '1';
    private const char HiddenLetterWithItem = '2';

    public virtual void LoadLevelProgress()
    {
        GetLevelProgress();
        if (levelProgress is null || levelProgress.Length == 0)
        {
            PlaceCoins();
            RevealAsOnReplacedBoard(Data.LevelData.ReplacedBoardProgress);
            CreateLevelProgress();
        }
        else RestoreBoard(levelProgress);
        if (levelProgress is not null) CheckNewFindWord();
    }

    /// <summary>The saved progress of the mode's current level, one text per word. Setting it stores the progress.</summary>
    protected virtual string[] SavedProgress { get => Data.LevelData.LevelProgress; set => Data.LevelData.LevelProgress = value; }

    protected virtual bool ShouldSaveProgress => _isLastLevel;

    /// <summary>Whether there is an item on the cell that has to be saved. Here it is a coin; other modes have other items.</summary>
    protected virtual bool HasItem(Cell cell) => cell.isCoin;

    /// <summary>Puts a saved item, such as a coin, back onto its cell.</summary>
    protected virtual void PlaceItem(Cell cell) => cell.ShowCoin(CoinSpread / wordList[^1].cellList.Count, CoinDelay);

    public override void GetLevelProgress() => levelProgress = ShouldSaveProgress ? SavedProgress : null;
    public override void CreateLevelProgress() => SaveLevelProgress();

    public override void SaveLevelProgress()
    {
        if (ShouldSaveProgress) SavedProgress = [.. wordList.Select(EncodeWord)];
    }

    /// <summary>Whether the saved progress shows that the level was already won. Progress that doesn't match the board isn't trusted.</summary>
    private bool WasWon() =>
        levelProgress is { } progress && CheckIsFull() && progress.SequenceEqual(wordList.Select(EncodeWord));

    private string EncodeWord(Word word) => string.Concat(word.cellList.Select(EncodeCell));

    /// <summary>Returns the character that stands for this cell in the saved progress.</summary>
    protected virtual char EncodeCell(Cell cell)
    {
        if (HasItem(cell)) return HiddenLetterWithItem;
        return cell.isShown ? ShownLetter : HiddenLetter;
    }

    /// <summary>Restores a cell from saved progress.</summary>
    /// <param name="letter">The character for the cell in the saved progress.</param>
    protected virtual void RestoreCell(Cell cell, char letter)
    {
        if (letter == HiddenLetterWithItem) PlaceItem(cell);
        if (letter != ShownLetter) return;
        Parts.ShownCells.Add(cell.Node);
        cell.letterText.Text = cell.Letter;
        cell.ShowColorProgress();
    }

    /// <summary>
    /// Restores the board from saved progress. Words and letters that exist only on the board or only in the saved progress are ignored.
    /// </summary>
    private void RestoreBoard(string[] progress)
    {
        foreach (var (word, letters) in wordList.Zip(progress))
            foreach (var (cell, letter) in word.cellList.Zip(letters)) RestoreCell(cell, letter);
    }

    /// <summary>
    /// Called if an update of the game has replaced this level's board. Reveals the letters at the positions that were revealed on the old board,
    /// because some may come from hints, which the saved progress doesn't show. Found words and letters with coins are left out.
    /// </summary>
    private void RevealAsOnReplacedBoard(string[] progress)
    {
        foreach (var (word, letters) in wordList.Zip(progress))
        {
            var wasFound = !letters.Contains(HiddenLetter);
            if (wasFound) continue;
            foreach (var (cell, letter) in word.cellList.Zip(letters))
                RestoreCell(cell, letter == ShownLetter && !HasItem(cell) ? ShownLetter : HiddenLetter);
        }
    }
}
