namespace Quillet.Game;

/// <summary>Teaches how to swipe a word. A hand moves over the letters of a word repeatedly, until the player begins.</summary>
public sealed class WordSliceGuide : NoviceGuide
{
    /// <summary>Seconds before the hand appears.</summary>
    private const float StartDelay = 0.5f;

    private const float FadeDuration = 0.4f;

    /// <summary>Seconds that the hand needs from one letter to the next.</summary>
    private const float LetterDuration = 0.7f;

    /// <summary>
    /// The distance between the wheel's picture and the edge of the hole around it. Negative, because the visible disc is smaller than the picture.
    /// </summary>
    private const float DiscMargin = -19;

    /// <summary>The finger's position beside a letter, in world units. The letter stays readable this way.</summary>
    private static readonly Vec2 FingerOffset = (0.14f, -0.16f);

    private readonly List<PanLetter> letters = [];
    private readonly List<Vec2> points = [];
    private readonly DrawLines line = new() { Alpha = 0 };
    private readonly GuideHand hand = new();

    /// <summary>The hand's position along the word: 0 at the first letter, 1 at the second, and so on.</summary>
    private float handProgress;

    /// <summary>Whether this is the mode's first tutorial about swiping words. The second one has another text.</summary>
    public bool isFirstDes { get; init; }

    /// <summary>Whether a report is sent each time this tutorial is shown.</summary>
    public bool IsReported { get; init; } = true;

    /// <summary>The text to show instead of the usual one. {0} stands for the word.</summary>
    public string? Text { get; init; }

    private static Pan Wheel => Game.Parts.Wheel;

    public override void StartGuid()
    {
        var word = Game.FindAnUnSolvedAnswer();
        if (word == "")
        {
            Wheel.SetFixedAnswer("");
            LevelMaster.Instance.userGuide!.InitUserGuide(UserGuid.GuideType.None);
            return;
        }
        FindLetters(word);
        HighlightParts(word);
        if (IsReported) ReportTutorial();
        Wheel.SetFixedAnswer(word);
        ShowText(word);
        Node.Add(line);
        // Add the letters after the line, so that they are drawn above it.
        foreach (var letter in letters) Node.Add(HighlightCopy.Create(letter.Node));
        Node.Add(hand);
        ShowHintBar(false);
        After(StartDelay, AnimateHand);
    }

    protected override void OnLateUpdate()
    {
        // The letters move when they are shuffled, or when the window changes its size.
        points.Clear();
        foreach (var letter in letters) points.Add(letter.Node.WorldPosition);
        line.Draw(points);
        if (points.Count == 0) return;
        var index = (int)handProgress;
        var nextIndex = Math.Min(index + 1, points.Count - 1);
        hand.WorldPosition = Vec2.Lerp(points[index], points[nextIndex], handProgress - index) + FingerOffset;
    }

    protected override void OnDisable()
    {
        if (PlayMode.Current.ShowsHintsAfterTutorial) ShowHintBar(true);
    }

    /// <summary>Finds the letters on the wheel that form the word. Each letter is used only once.</summary>
    private void FindLetters(string word)
    {
        foreach (var character in word)
        {
            var text = $"{char.ToUpperInvariant(character)}";
            var unusedLetter = Wheel.panLettersList.Find(letter => letter.Letter == text && !letters.Contains(letter));
            if (unusedLetter is not null) letters.Add(unusedLetter);
        }
    }

    /// <summary>Shows the wheel and the word's cells above the dark layer.</summary>
    private void HighlightParts(string word)
    {
        maskImage.Show(new SpotlightHole(Wheel.deskImage, "ui/letter-back", DiscMargin, IsInteractable: true));
        foreach (var cell in GetCells(word)) Node.Add(HighlightCopy.Create(cell.Node));
    }

    private static List<Cell> GetCells(string word) => Game.wordList.Find(other => other.Answer == word)?.cellList ?? [];

    private void ReportTutorial()
    {
        if (isFirstDes) ReportDataManager.Level1_spell1();
        else ReportDataManager.Level1_spell2();
    }

    private void ShowText(string word)
    {
        var highlightedWord = $"<color=#d3314a><size=44>{word}</size></color>";
        var text = Text ?? LanguageManager.Get(isFirstDes ? "Guide_Word1" : "Guide_Word2");
        Board = new GuideBoard(string.Format(text, highlightedWord), hasButton: false) { IgnoresPointer = true };
        Board.PointAt(Wheel.deskImage, DiscMargin);
    }

    /// <summary>Lets the hand move over the letters again and again.</summary>
    private void AnimateHand()
    {
        var lastIndex = letters.Count - 1;
        line.FadeTo(1, FadeDuration);
        new Sequence(hand)
            .Insert(0, () => handProgress = 0)
            .Append(hand.FadeTo(1, FadeDuration))
            .Append(hand.TweenValue(0, lastIndex, lastIndex * LetterDuration, value => handProgress = value).Ease(Ease.Linear))
            .Append(hand.FadeTo(0, FadeDuration))
            .Loop();
    }
}
