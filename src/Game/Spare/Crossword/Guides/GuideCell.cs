namespace Quillet.Game;

/// <summary>
/// A cell for tutorials that isn't part of a board. It shows the same animations as a real <see cref="Cell"/>. If it contains a coin, the player gets
/// that coin.
/// </summary>
public sealed partial class GuideCell : Component
{
    private static readonly Color AssistColor = "#2fae4a";

    private Vec2 originalPosition;

    public string Letter = "";
    public bool isShown;

    /// <summary>Whether the player can still collect a coin from the cell.</summary>
    public bool HasCoin;

    /// <summary>The cell's index in its word. The animations of later cells start later.</summary>
    public int cellIndex;

    /// <summary>The hint that has revealed the letter.</summary>
    public HintType _hintType { get; private set; }

    /// <summary>Cells of other words at the same place.</summary>
    public List<Cell> OverlappingCells { get; } = [];

    public required Label letterText { get; init; }

    /// <summary>The node of the coin on the cell.</summary>
    public required Node Coin { get; init; }

    /// <summary>The background of the letter after the word was found.</summary>
    public required Node AnswerImage { get; init; }

    /// <summary>The preview of the word, where the letters' flight starts.</summary>
    public required Node TextPreviewTrans { get; init; }

    /// <summary>The target of flying coins.</summary>
    public required Node rubyBalance { get; init; }

    /// <summary>The parent of flying letters and coins.</summary>
    public required Node flyMidTrans { get; init; }

    public Func<Node> CreateCoin { get; init; } = RubyFly.Create;

    // ---- the letter ----

    public void Appear()
    {
        Node.Scale = (0.3f, 0.3f);
        Node.ScaleTo(1, 0.33f).Ease(Ease.BackOut);
        ShowAnswerIfAssisted();
    }

    public void ShowText()
    {
        isShown = true;
        letterText.Text = Letter;
    }

    public void HideText() => letterText.Text = "";

    /// <summary>Shows the letter on the background of a found word.</summary>
    public void ShowColor()
    {
        AnswerImage.Active = true;
        AnswerImage.Scale = (0.5f, 0.5f);
        AnswerImage.ScaleTo(1, 0.3f).Ease(Ease.BackOut);
        letterText.ColorTo(Color.White, 0.5f);
    }

    /// <summary>Restores a found letter when a saved level is loaded.</summary>
    public void RestoreFoundLetter()
    {
        if (OverlappingCells.Count == 0) AnswerImage.Active = true;
        RemoveCoin();
        letterText.ColorTo(Color.White, 0.5f);
    }

    /// <summary>Shows the letter if a tester has switched this on in the console.</summary>
    public void ShowAnswerIfAssisted() => ShowAnswer(ConsoleManager.Instance is { ShowAssistAnswer: true });

    private void ShowAnswer(bool isEnabled)
    {
        if (!isEnabled || Letter == "") return;
        letterText.Text = Letter;
        letterText.Color = AssistColor;
    }

    // ---- the coin ----

    public void ShowCoin(float delayPerCell)
    {
        HasCoin = true;
        StartCoroutine(ShowCoinLater(delayPerCell * cellIndex + 1));
    }

    /// <summary>Called when the player has found the letter. Collects the coin.</summary>
    /// <param name="index">The letter's position in the word. Coins of later letters start later.</param>
    public void OnFound(int index = 0)
    {
        isShown = true;
        if (!HasCoin) return;
        HasCoin = false;
        StartCoroutine(RubyFly.Collect(index, ReleaseCoin, rubyBalance));
    }

    /// <summary>Called when a hint has shown the letter. The coin is lost.</summary>
    public void OnShownByHint()
    {
        isShown = true;
        RemoveCoin();
    }

    private void RemoveCoin()
    {
        HasCoin = false;
        Coin.Active = false;
    }

    private IEnumerator<Wait> ShowCoinLater(float delay)
    {
        yield return Wait.Seconds(delay);
        Coin.Active = HasCoin;
        Sound.Instance?.Play(Sound.Others.CoinWord, 1);
    }

    /// <summary>Replaces the coin on the cell with one that can fly.</summary>
    private Node ReleaseCoin()
    {
        Coin.Active = false;
        var coin = flyMidTrans.Add(CreateCoin());
        coin.WorldPosition = Node.WorldPosition;
        coin.Scale = (0.5f, 0.5f);
        coin.ScaleTo(0.2f, 0.3f);
        return coin;
    }

    // ---- animations of the whole cell ----

    public void Pulse()
    {
        AnswerImage.PunchScale((0.1f, 0.1f), 0.5f, 2);
        Node.PunchScale((0.15f, 0.15f), 0.5f, 2);
    }

    /// <summary>Shakes the cell in the direction of its word.</summary>
    public void Shake(bool isHorizontal = true)
    {
        Node.LocalPosition = originalPosition;
        Node.PunchPosition(isHorizontal ? (5, 0) : (0, 5), 1, 10);
    }

    protected override void OnStart()
    {
        originalPosition = Node.LocalPosition;
        ShowAnswer(DevelopmentOnly.LettersShown);
        EventDispatcher.AddEventListener(GlobalEvents.PassLevelItemShake, OnLevelWon);
    }

    private void OnLevelWon()
    {
        Node.Rotation = 0;
        Node.PunchRotation(15, 3, 10).Ease(Ease.QuadInOut);
    }
}
