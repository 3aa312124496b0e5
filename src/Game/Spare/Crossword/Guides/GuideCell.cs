namespace Quillet.Game;

/// <summary>
/// A cell for tutorials that isn't part of a board. It shows the same animations as a real cell. If it contains a coin, the player gets that coin.
/// </summary>
public sealed partial class GuideCell : Component
{
    private static readonly Color AssistColor = "#2fae4a";

    /// <summary>The offset of a letter from the cell at the end of its flight, in world units.</summary>
    private static readonly Vec2 LetterOffset = (0, -1 / 128f);

    private Tween? letterTweener;
    private Vec2 originLetterScale = Vec2.One;
    private float originLetterRotation;

    public string letter = "";
    public bool isShown, isCoin, isMain = true;

    /// <summary>The cell's index in its word. The animations of later cells start later.</summary>
    public int cellIndex;

    public Vec2 originCellLocalPosition;

    public HintType _hintType { get; private set; }
    public List<Cell> overLappingCell { get; } = [];

    public required Label letterText { get; init; }

    /// <summary>The coin on the cell.</summary>
    public required Node star { get; init; }

    /// <summary>The background of the letter after the word was found.</summary>
    public required Node AnswerImage { get; init; }

    /// <summary>The preview of the word, where the letters' flight starts.</summary>
    public required Node TextPreviewTrans { get; init; }

    /// <summary>The target of flying coins.</summary>
    public required Node rubyBalance { get; init; }

    /// <summary>The parent of flying letters and coins.</summary>
    public required Node flyMidTrans { get; init; }

    public Func<Node> rubyFly { get; init; } = RubyFly.Create;

    // ---- content ----

    public void ShowLetter_TestFunc() => Assist(DevelopmentOnly.LettersShown);
    public void CellAssist() => Assist(ConsoleManager.Instance is { ShowAssistAnswer: true });

    public void CellShowAni()
    {
        Node.Scale = (0.3f, 0.3f);
        Node.ScaleTo(1, 0.33f).Ease(Ease.BackOut);
        CellAssist();
    }

    public void ShowText()
    {
        isShown = true;
        letterText.Text = letter;
    }

    public void HideText() => letterText.Text = "";

    public void ShowCoin(float delay)
    {
        isCoin = true;
        StartCoroutine(ShowStar(cellIndex, delay));
    }

    /// <summary>Called when the player has found the letter. Collects the coin.</summary>
    public void SetShown(int index = 0)
    {
        isShown = true;
        if (!isCoin) return;
        isCoin = false;
        StartCoroutine(RubyFly.Collect(index, CreateFlyingCoin, rubyBalance));
    }

    /// <summary>Called when a hint has shown the letter. The coin is lost.</summary>
    public void SetHintShown()
    {
        isShown = true;
        isCoin = false;
        star.Active = false;
    }

    public void ShowColor()
    {
        AnswerImage.Active = true;
        AnswerImage.Scale = (0.5f, 0.5f);
        AnswerImage.ScaleTo(1, 0.3f).Ease(Ease.BackOut);
        letterText.ColorTo(Color.White, 0.5f);
    }

    /// <summary>Restores a found letter when a saved level is loaded.</summary>
    public void ShowColorProgress()
    {
        AnswerImage.Active |= overLappingCell.Count == 0;
        isCoin = false;
        star.Active = false;
        letterText.ColorTo(Color.White, 0.5f);
    }

    // ---- animations ----

    public void DoSliderAnim()
    {
        AnswerImage.PunchScale((0.1f, 0.1f), 0.5f, 2);
        Node.PunchScale((0.15f, 0.15f), 0.5f, 2);
    }

    public void CellPunch(bool isHorizontal = true)
    {
        Node.LocalPosition = originCellLocalPosition;
        Node.PunchPosition(isHorizontal ? (5, 0) : (0, 5), 1, 10);
    }

    public void PassLevelShake()
    {
        Node.Rotation = 0;
        Node.PunchRotation(15, 3, 10).Ease(Ease.QuadInOut);
    }

    protected override void OnStart()
    {
        originCellLocalPosition = Node.LocalPosition;
        ShowLetter_TestFunc();
        EventDispatcher.AddEventListener(GlobalEvents.PassLevelItemShake, PassLevelShake);
    }

    /// <summary>Shows the letter to testers.</summary>
    private void Assist(bool isEnabled)
    {
        if (!isEnabled || letter == "") return;
        letterText.Text = letter;
        letterText.Color = AssistColor;
    }

    private IEnumerator<Wait> ShowStar(int index, float delay)
    {
        yield return Wait.Seconds(delay * index + 1);
        star.Active = isCoin;
        Sound.Instance?.Play(Sound.Others.CoinWord, 1);
    }

    private Node CreateFlyingCoin()
    {
        star.Active = false;
        var coin = flyMidTrans.Add(rubyFly());
        coin.WorldPosition = Node.WorldPosition;
        coin.Scale = (0.5f, 0.5f);
        coin.ScaleTo(0.2f, 0.3f);
        return coin;
    }
}
