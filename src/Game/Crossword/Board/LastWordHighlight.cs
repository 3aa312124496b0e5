namespace Quillet.Game;

/// <summary>Highlights the last missing word of a board again and again, until the player finds it.</summary>
public sealed class LastWordHighlight(BaseGame board)
{
    /// <summary>Seconds between two highlights.</summary>
    private const float Interval = 5;

    /// <summary>Seconds before a highlight runs over the word.</summary>
    private const float StartDelay = 1.7f;

    /// <summary>Seconds in which a highlight reaches the end of the word.</summary>
    private const float Duration = 0.4f;

    private Coroutine? timer;
    private Coroutine? animation;

    private bool IsPickingLetter => board.Parts.Hints.specificHint.isActive;

    /// <summary>Starts to highlight the last missing word. Does nothing if more than one word is missing.</summary>
    public void Start()
    {
        if (animation is { IsDone: false } || board.FoundWordsCount() + 1 != board.wordList.Count) return;
        timer?.Stop();
        timer = board.After(Interval, Start);
        if (IsPickingLetter) return;
        var lastWord = board.wordList.Find(static word => !word.hasFind)!;
        animation = board.StartCoroutine(Highlight(lastWord.cellList));
    }

    public void Stop()
    {
        timer?.Stop();
        animation?.Stop();
    }

    private IEnumerator<Wait> Highlight(List<Cell> cells)
    {
        yield return Wait.Seconds(StartDelay);
        if (!board.IsGameFinish()) Sound.Instance?.Play(Sound.Others.LastWord, 1);
        foreach (var cell in cells)
        {
            yield return Wait.Seconds(Duration / cells.Count);
            if (!IsPickingLetter && !board.IsGameFinish()) cell.DoSliderAnim();
        }
    }
}
