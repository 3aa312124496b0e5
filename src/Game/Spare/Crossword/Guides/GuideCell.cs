namespace Quillet.Game;

/// <summary>
/// A letter's square that stands alone in a lesson, with no board behind it. It shows what happens on a real one; only the coin on it
/// is real as well.
/// </summary>
public sealed partial class GuideCell : Component
{
    private static readonly Color AssistColor = "#2fae4a";
    /// <summary>Where a letter comes to rest in the world.</summary>
    private static readonly Vec2 Home = (0, -1 / 128f);

    private Tween? letterTweener;
    private Vec2 originLetterScale = Vec2.One;
    private float originLetterRotation;

    public string letter = "";
    public bool isShown, isCoin, isMain = true;
    /// <summary>The place in its word. Coins and letters of later ones come later.</summary>
    public int cellIndex;
    public Vec2 originCellLocalPosition;

    public HintType _hintType { get; private set; }
    public List<Cell> overLappingCell { get; } = [];

    public required Label letterText { get; init; }
    /// <summary>The coin on it.</summary>
    public required Node star { get; init; }
    /// <summary>The tile of a found word, behind the letter.</summary>
    public required Node AnswerImage { get; init; }
    /// <summary>From where a found word's letters fly.</summary>
    public required Node TextPreviewTrans { get; init; }
    /// <summary>Where coins fly to.</summary>
    public required Node rubyBalance { get; init; }
    /// <summary>Carries what flies.</summary>
    public required Node flyMidTrans { get; init; }
    public Func<Node> rubyFly { get; init; } = RubyFly.Create;

    // ---- what is on it ----

    public void ShowLetter_TestFunc() => Assist(DevelopmentOnly.lettershown);
    public void CellAssist() => Assist(ConsoleManager._instacne is { ShowAssistAnswer: true });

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

    /// <summary>Found by the player: the coin is theirs.</summary>
    public void SetShown(int index = 0)
    {
        isShown = true;
        if (!isCoin) return;
        isCoin = false;
        StartCoroutine(RubyFly.Collect(index, LetGo, rubyBalance));
    }

    /// <summary>Shown by a hint: the coin is lost.</summary>
    public void SetHintShown()
    {
        isShown = true;
        (isCoin, star.Active) = (false, false);
    }

    public void ShowColor()
    {
        AnswerImage.Active = true;
        AnswerImage.Scale = (0.5f, 0.5f);
        AnswerImage.ScaleTo(1, 0.3f).Ease(Ease.BackOut);
        letterText.ColorTo(Color.White, 0.5f);
    }

    /// <summary>As it was when the level was left.</summary>
    public void ShowColorProgress()
    {
        AnswerImage.Active |= overLappingCell.Count == 0;
        (isCoin, star.Active) = (false, false);
        letterText.ColorTo(Color.White, 0.5f);
    }

    // ---- signs ----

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

    private void Assist(bool wanted)
    {
        if (wanted && letter != "") (letterText.Text, letterText.Color) = (letter, AssistColor);
    }

    private IEnumerator<Wait> ShowStar(int index, float delay)
    {
        yield return Wait.Seconds(delay * index + 1);
        star.Active = isCoin;
        Sound.instance?.Play(Sound.Others.CoinWord, 1);
    }

    private Node LetGo()
    {
        star.Active = false;
        var coin = flyMidTrans.Add(rubyFly());
        (coin.WorldPosition, coin.Scale) = (Node.WorldPosition, (0.5f, 0.5f));
        coin.ScaleTo(0.2f, 0.3f);
        return coin;
    }
}
