namespace Quillet.Game;

/// <summary>Teaches to swipe: a hand goes from letter to letter of a word, again and again, until the player begins.</summary>
public sealed class WordSliceGuide : NoviceGuide
{
    private const float Delay = 0.5f, FadeTime = 0.4f, LetterTime = 0.7f;
    /// <summary>Where the disc ends in its picture.</summary>
    private const float DeskEdge = -19;
    /// <summary>The finger touches the edge of a letter, so that it can be read.</summary>
    private static readonly Vec2 Touch = (0.14f, -0.16f);

    private readonly List<PanLetter> letters = [];
    private readonly List<Vec2> points = [];
    private readonly DrawLines line = new() { Alpha = 0 };
    private readonly GuideHand Hand = new();
    private float at;

    /// <summary>Whether nothing was taught before.</summary>
    public bool isFirstDes { get; init; }
    /// <summary>Whether another word is as good as the one that is shown.</summary>
    public bool AnyWord { get; init; }
    /// <summary>What it says about the word, where that isn't the usual.</summary>
    public string? Text { get; init; }

    private static Pan Wheel => Game._pan;

    public override void StartGuid()
    {
        var word = Game.FindAnUnSolvedAnswer();
        if (word == "")
        {
            Wheel.SetFixedAnswer("");
            LevelMaster.instance.userGuide!.InitUserGuide(UserGuid.GuideType.None);
            return;
        }
        FindLetters(word);
        HighLightNecessaryElement(word);
        Say(word);
        Node.Add(line);
        // The line runs below them, as the player's own will.
        foreach (var letter in letters) Node.Add(HighlightCopy.Create(letter.Node));
        Node.Add(Hand);
        ShowHintBar(false);
        After(Delay, OneTurnMove);
    }

    protected override void OnLateUpdate()
    {
        // The letters may be shuffled meanwhile, and the window may change.
        points.Clear();
        foreach (var letter in letters) points.Add(letter.Node.WorldPosition);
        line.Draw(points);
        if (points.Count > 0) Hand.WorldPosition = Vec2.Lerp(points[(int)at], points[Math.Min((int)at + 1, points.Count - 1)], at - (int)at) + Touch;
    }

    protected override void OnDisable()
    {
        if (PlayMode.Current.ShowsHintsAfterLesson) ShowHintBar(true);
    }

    private void Say(string word)
    {
        var marked = $"<color=#d3314a><size=44>{word}</size></color>";
        var text = Text ?? LanguageManager.Get(isFirstDes ? "Guide_Word1" : "Guide_Word2");
        if (!AnyWord)
        {
            if (isFirstDes) ReportDataManager.Level1_spell1();
            else ReportDataManager.Level1_spell2();
            Wheel.SetFixedAnswer(word);
        }
        Board = new GuideBoard(string.Format(text, marked), confirms: false) { TouchThrough = true };
        Board.PointAt(Wheel.deskImage, DeskEdge);
    }

    /// <summary>One letter of the wheel for each of the word, as far as it has them.</summary>
    private void FindLetters(string word)
    {
        foreach (var character in word)
            if (Wheel.panLettersList.Find(letter => letter.letter == $"{char.ToUpperInvariant(character)}" && !letters.Contains(letter)) is { } letter)
                letters.Add(letter);
    }

    private void HighLightNecessaryElement(string word)
    {
        maskImage.Show(new Hole(Wheel.deskImage, "ui/letter-back", DeskEdge, IsInteractable: true));
        foreach (var cell in GetCurrentWordCells(word)) Node.Add(HighlightCopy.Create(cell.Node));
    }

    private static List<Cell> GetCurrentWordCells(string word) => Game.wordList.Find(one => one.answer == word)?.cellList ?? [];

    private void OneTurnMove()
    {
        var way = letters.Count - 1;
        line.FadeTo(1, FadeTime);
        new Sequence(Hand)
            .Insert(0, () => at = 0)
            .Append(Hand.FadeTo(1, FadeTime))
            .Append(Hand.TweenValue(0, way, way * LetterTime, value => at = value).Ease(Ease.Linear))
            .Append(Hand.FadeTo(0, FadeTime))
            .Loop();
    }
}
