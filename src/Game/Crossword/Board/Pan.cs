namespace Quillet.Game;

/// <summary>The letter wheel. The player swipes over the level's letters, which stand in a circle, to form words.</summary>
public sealed partial class Pan : Component
{
    /// <summary>
    /// The sizes of the wheel's parts, which depend on the number of letters. Measured in the local units of <see cref="LetterCircle"/>.
    /// </summary>
    private readonly record struct WheelSizes(int Radius, int LetterSize, int DiscSize);

    /// <summary>With at least this many letters, each letter on the wheel is smaller.</summary>
    private const int MinLettersOfFullWheel = 8;

    private const int MinLetters = 3;
    // Seconds before the first letter appears, and between two letters.
    private const float EntranceDelay = 0.2f, LetterInterval = 0.04f;
    // Seconds for shuffling the letters: the flight to the centre, the flight to their new places, and the pause between the two.
    private const float GatherDuration = 0.15f, SpreadDuration = 0.15f, PauseDuration = 0.15f;
    private const float DeskSide = 462, CenterScale = 0.6f, PreviewHeight = 256;

    private static readonly Color DarkDesk = "#2c4a6b";
    private static readonly Color ShuffleColor = "#41699a", ShuffleOnDark = "#b9d2ee";

    /// <summary>The wheel's sizes for up to five letters, for six, for seven, and for eight or more.</summary>
    private static readonly WheelSizes[] SizesByLetterCount = [new(215, 170, 195), new(230, 150, 180), new(245, 130, 165), new(245, 130, 165)];

    private static readonly PerStage<WordCollector?> CollectorPerStage = new();

    private readonly List<PanLetter> letters = [];
    private BaseGame board = null!;
    private Tween? deskFade;
    private Coroutine? entranceAnimation;
    private string fixedAnswer = "";
    private bool isListening;

    public required Panel deskImage { get; init; }
    public required Button ShuffleButton { get; init; }

    /// <summary>The parent of the wheel's letters.</summary>
    public required Node LetterCircle { get; init; }

    public required LineDrawer lineDrawer { get; init; }

    /// <summary>Blocks input on the board and the wheel until the wheel's letters have appeared.</summary>
    public Node? forbidenCtrlCover { get; set; }

    public int LetterCount { get; private set; }
    // The positions of the letters on the circle: in world units, and relative to LetterCircle.
    public List<Vec2> LetterPositions { get; } = [];
    public List<Vec2> LetterLocalPositions { get; } = [];
    public List<PanLetter> panLettersList => letters;

    /// <summary>The order of the letters on the circle, as indexes into <see cref="panLettersList"/>. Only used after the first shuffle.</summary>
    public List<int> LetterOrder { get; } = [];

    public float Radius { get; private set; }

    /// <summary>Called when the wheel's letters have appeared.</summary>
    public Action? PreAnimationFinish { get; set; }

    /// <summary>Whether the letters are being shuffled. The player can't link letters during that time.</summary>
    public bool IsShuffling { get; private set; }

    public TextPreview WordPreview => lineDrawer.textPreview;
    public Panel PreviewBackground => WordPreview.ImageBG;

    private static LevelMaster? Master => LevelMaster.Instance;

    /// <summary>Creates the wheel with its shuffle button, and the word preview above it.</summary>
    public static Pan Create()
    {
        var preview = TextPreview.Create();
        preview.Node.Y = PreviewHeight;
        var shuffle = new Button
        {
            Name = "Shuffle", Size = (92, 92),
            Children = [new Panel { Picture = "ui/shuffle", Size = (58, 58) }],
        };
        var desk = new Panel("Desk") { Picture = "ui/wheel", Size = (DeskSide, DeskSide), Children = [shuffle] };
        var center = new Node("Center") { Scale = (CenterScale, CenterScale) };
        var lineDrawer = LineDrawer.Create(preview);
        var pan = new Pan { deskImage = desk, ShuffleButton = shuffle, LetterCircle = center, lineDrawer = lineDrawer };
        lineDrawer.Wheel = pan;
        shuffle.Click = pan.Shuffle;
        _ = new Node("Pan")
        {
            Size = (DeskSide, DeskSide), Touchable = true,
            Children = [desk, lineDrawer.Node, center, preview.Node],
            Components = [pan],
        };
        return pan;
    }

    /// <summary>Hides the wheel and prepares it for a new level.</summary>
    public void RestartPan()
    {
        FadeDesk(isVisible: false, isInstant: true);
        if (!isListening) EventDispatcher.AddEventListener<bool>(GlobalEvents.OnSettingSlideShow, OnSettingSlideShow);
        isListening = true;
        CollectorPerStage.Value ??= new();
        CollectorPerStage.Value.OnInit();
    }

    /// <summary>Creates the letters of a level. They are invisible until <see cref="PlayLetterAppearAni"/> is called.</summary>
    public void Load(BaseGame newBoard, string characters)
    {
        Clear();
        board = newBoard;
        board.ExistAnswer += OnRepeatedAnswer;
        board.WrongAnswer += OnWrongAnswer;
        board.RightAnswer += OnRightAnswer;
        board.ValidAnswer += OnValidAnswer;

        LetterCount = characters.Length;
        if (LetterCount < MinLetters) return;
        LetterOrder.AddRange(Enumerable.Range(0, LetterCount));
        LetterOrder.Shuffle();
        var sizes = SizesByLetterCount[Math.Clamp(LetterCount - 5, 0, SizesByLetterCount.Length - 1)];
        Radius = sizes.Radius;
        for (var i = 0; i < LetterCount; i++) AddLetter(i, char.ToUpperInvariant(characters[LetterOrder.IndexOf(i)]).ToString(), sizes);

        lineDrawer.letterPositions = LetterPositions;
        lineDrawer.panLettersList = letters;
    }

    /// <summary>Removes the wheel's letters after a win.</summary>
    public void ClearToReStart() => Clear();

    /// <summary>Shows the wheel and its letters with an animation. Then the player can swipe, and a tutorial or an offer may open.</summary>
    public void PlayLetterAppearAni()
    {
        FadeDesk(isVisible: true, isInstant: false);
        entranceAnimation = StartCoroutine(ShowLetters());
    }

    private void FadeDesk(bool isVisible, bool isInstant)
    {
        deskFade?.Kill();
        var alpha = isVisible ? 1f : 0;
        if (isInstant) deskImage.Alpha = alpha;
        else deskFade = deskImage.FadeTo(alpha, isVisible ? 0.4f : 0.3f);
    }

    /// <summary>Submits a word of at least two letters to the board.</summary>
    public void CheckWord(string word)
    {
        CollectorPerStage.Value?.CollectReportWord(word.ToLowerInvariant());
        if (Master is { } master) master.gamePtr.Conjunction++;
        board.slideCount++;
        board.AnswerCheckQueue(word.ToUpperInvariant());
    }

    /// <summary>Allows only one word on the wheel, for tutorials. An empty text allows all words again.</summary>
    public void SetFixedAnswer(string answer) => fixedAnswer = answer;

    public string GetFixedAnswer() => fixedAnswer;

    /// <summary>Enables or disables swiping.</summary>
    public void SetLineDrawer(bool isEnabled) => lineDrawer.Node.Active = isEnabled;

    /// <summary>Reports the words that the player has tried in this level, if the configuration asks for it.</summary>
    public void ReportWordList(string levelLetters) => CollectorPerStage.Value?.ReportWordList(levelLetters);

    /// <summary>Moves the letters to other places on the circle.</summary>
    public void Shuffle()
    {
        // If letters are linked, the click belongs to a swipe that began and ended on the shuffle button.
        if (IsShuffling || lineDrawer.linkedWord != "" || letters.Count < MinLetters) return;
        var previousOrder = LetterOrder.ToArray();
        do LetterOrder.Shuffle();
        while (LetterOrder.SequenceEqual(previousOrder) || IsShownInOrder());
        StartCoroutine(AnimateShuffle());
        Sound.Instance?.Play(Sound.Others.Shuffle, 1);
        ReportDataManager.PlaySceneSortButtonClick($"{Data.LevelData.TotalSubWordIndex}", $"{Data.LevelData.CurrentLevel + 1}");

        // Whether the shuffled order is the one in which the letters already stand. Before the first shuffle, previousOrder doesn't show this.
        bool IsShownInOrder() => letters.TrueForAll(letter => LetterOrder[letter.Slot] == letters.IndexOf(letter));
    }

    private void OnRightAnswer()
    {
        OnRepeatedAnswer();
        lineDrawer.Sparkle();
    }

    private void OnRepeatedAnswer()
    {
        foreach (var letter in lineDrawer.selectedPanLetter) letter.RightLettersEffect();
    }

    private void OnValidAnswer() => OnRepeatedAnswer();

    private void OnWrongAnswer()
    {
        foreach (var letter in lineDrawer.selectedPanLetter) letter.WrongLettersEffect();
        WordPreview.Shake();
        Sound.Instance?.Play(Sound.Others.Wrong, 1);
    }

    protected override void OnUpdate() => CollectorPerStage.Value?.Update(Stage.Clock.Delta);

    protected override void OnDisable() => IsShuffling = false;

    private void OnSettingSlideShow(bool isSettingVisible) => SetLineDrawer(!isSettingVisible);

    private void Clear()
    {
        entranceAnimation?.Stop();
        LetterOrder.Clear();
        LetterPositions.Clear();
        LetterLocalPositions.Clear();
        foreach (var letter in letters) ObjectPool.Instance.panLetterPool.Recycle(letter);
        letters.Clear();
        SetColors();
        // Before the first level, there is no board.
        if (board is null) return;
        board.ExistAnswer -= OnRepeatedAnswer;
        board.WrongAnswer -= OnWrongAnswer;
        board.RightAnswer -= OnRightAnswer;
        board.ValidAnswer -= OnValidAnswer;
    }

    private void SetColors()
    {
        var level = Data.LevelData.gameLevelData;
        PreviewBackground.Color = lineDrawer.normalColor = level.PanColor;
        deskImage.Color = level.HasDarkCells ? DarkDesk : Color.White;
        ShuffleButton.Children[0].Color = level.HasDarkCells ? ShuffleOnDark : ShuffleColor;
    }

    private void AddLetter(int slot, string character, WheelSizes sizes)
    {
        var (sin, cos) = MathF.SinCos(MathF.PI / 2 + slot * MathF.Tau / LetterCount);
        var position = new Vec2(cos, sin) * Radius;
        LetterLocalPositions.Add(position);
        LetterPositions.Add(LetterCircle.ToWorld(position));

        var letter = ObjectPool.Instance.panLetterPool.Allocate();
        LetterCircle.Add(letter.Node);
        letter.Node.Active = true;
        letter.Reset();
        letter.Letter = character;
        letter.Slot = slot;
        letter.letterRecognizeRadius = LineDrawer.RADIUS;
        letter.letterText.TextSize = sizes.LetterSize;
        letter.backImage.Size = (sizes.DiscSize, sizes.DiscSize);
        letter.Node.Position = position;
        (letter.maxScale, letter.minScale) = LetterCount >= MinLettersOfFullWheel ? (0.98f, 0.9f) : (1.1f, 1);
        letters.Add(letter);
    }

    private IEnumerator<Wait> ShowLetters()
    {
        HasShownDialog = IsDialogOpen;
        yield return Wait.Seconds(EntranceDelay);
        for (var i = 0; i < letters.Count; i++)
        {
            yield return Wait.Seconds(LetterInterval);
            letters[i].Animator.Play(PanLetter.ShowClip);
        }
        // The game may have been closed after the last word was found, but before the win. The level ends now.
        if (!board.IsGameFinish() && board.CheckIsFull()) board.GameComplete();
        if (board.IsGameFinish()) yield break;
        EnableInput();
        if (StaticUI.Instance.halloweenMapLoading.Inloading) EventDispatcher.TriggerEvent(GlobalEvents.HalloweenMapLoadingFinished);
        lineDrawer.canControl = true;
        yield return Wait.Seconds(letters.Count > 0 ? letters[^1].Animator.GetDuration(PanLetter.ShowClip) : 0);
        HasShownDialog |= IsDialogOpen;
        yield return Wait.Until(() => IsIdle || board.IsGameFinish());
        if (!board.IsGameFinish()) board.TryShowStartPopup();
    }

    /// <summary>Lets the player use the board and the wheel, unless the mode does that itself.</summary>
    private void EnableInput()
    {
        if (PlayMode.Current.EnablesInputWithWheel)
        {
            forbidenCtrlCover?.Active = false;
            SetLineDrawer(true);
        }
        PreAnimationFinish?.Invoke();
    }

    private IEnumerator<Wait> AnimateShuffle()
    {
        IsShuffling = true;
        foreach (var letter in letters)
        {
            letter.Node.MoveTo(Vec2.Zero, GatherDuration).Ease(Ease.QuadIn);
            letter.letterText.FadeTo(0, GatherDuration).Ease(Ease.QuadIn);
        }
        yield return Wait.Seconds(GatherDuration + PauseDuration);
        for (var i = 0; i < letters.Count; i++)
        {
            var letter = letters[i];
            letter.Slot = LetterOrder.IndexOf(i);
            letter.Node.MoveTo(LetterLocalPositions[letter.Slot], SpreadDuration).Ease(Ease.BackOut);
            letter.letterText.FadeTo(1, SpreadDuration);
        }
        yield return Wait.Seconds(SpreadDuration);
        IsShuffling = false;
    }
}
