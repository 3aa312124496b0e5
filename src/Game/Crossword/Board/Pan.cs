namespace Quillet.Game;

/// <summary>The letter wheel. The player swipes over the level's letters, which stand in a circle, to form words.</summary>
public sealed partial class Pan : Component
{
    /// <summary>Sizes for a certain number of letters, in units of <see cref="LetterCircle"/>.</summary>
    private readonly record struct PanParameter(int Radius, int LetterSize, int LetterRadius);

    /// <summary>Wheels with at least this many letters scale them down.</summary>
    private const int NewLetterAniBeginLength = 8;

    private const int MinLetters = 3;
    // The letters appear one after another.
    private const float delayBegin = 0.2f, aniinterval = 0.04f;
    // To be shuffled, the letters fly to the centre, pause there, and fly out to their new places.
    private const float inTime = 0.15f, outTime = 0.15f, delayTime = 0.15f;
    private const float DeskSide = 462, CenterScale = 0.6f, PreviewHeight = 256;

    private static readonly Color DarkDesk = "#2c4a6b";
    private static readonly Color ShuffleColor = "#41699a", ShuffleOnDark = "#b9d2ee";

    /// <summary>For up to five letters, for six, for seven, and for eight or more.</summary>
    private static readonly PanParameter[] panParameters = [new(215, 170, 195), new(230, 150, 180), new(245, 130, 165), new(245, 130, 165)];

    private static readonly PerStage<WordCollector?> collector = new();

    private BaseGame _gamePtr = null!;
    private Tween? deskTweener;
    private Coroutine? entranceAnimation;
    private string fixedAnswer = "";
    private bool isListening;

    public required Panel deskImage { get; init; }
    public required Button ShuffleButton { get; init; }

    /// <summary>Holds the letters.</summary>
    public required Node LetterCircle { get; init; }

    public required LineDrawer lineDrawer { get; init; }

    /// <summary>Blocks input on the board and the wheel until the letters have appeared.</summary>
    public Node? forbidenCtrlCover { get; set; }

    public int LetterCount { get; private set; }
    public List<Vec2> LetterPositions { get; } = [];
    public List<Vec2> LetterLocalPositions { get; } = [];
    public List<PanLetter> panLettersList { get; } = [];

    /// <summary>The order of the letters on the circle, as indexes into <see cref="panLettersList"/>. It applies from the first shuffle on.</summary>
    public List<int> LetterOrder { get; } = [];

    public float Radius { get; private set; }

    /// <summary>Called when the letters have appeared.</summary>
    public Action? PreAnimationFinish { get; set; }

    /// <summary>Whether the letters are changing places. The player can't link letters during that time.</summary>
    public bool IsShuffling { get; private set; }

    public TextPreview WordPreview => lineDrawer.textPreview;
    public Panel PreviewBackground => WordPreview.ImageBG;

    private static LevelMaster? Master => LevelMaster.instance;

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
        lineDrawer._pan = pan;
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
        FadeDesk(isShow: false, atOnce: true);
        if (!isListening) EventDispatcher.AddEventListener<bool>(GlobalEvents.OnSettingSlideShow, OnSettingSlideShow);
        isListening = true;
        (collector.Value ??= new()).OnInit();
    }

    /// <summary>Creates the letters of a level. They are invisible until <see cref="PlayLetterAppearAni"/> is called.</summary>
    public void Load(BaseGame gamePtr, string word)
    {
        DataReset();
        _gamePtr = gamePtr;
        _gamePtr.ExistAnswer += OnRepeatedAnswer;
        _gamePtr.WrongAnswer += OnWrongAnswer;
        _gamePtr.RightAnswer += OnRightAnswer;
        _gamePtr.ValidAnswer += OnValidAnswer;

        LetterCount = word.Length;
        if (LetterCount < MinLetters) return;
        LetterOrder.AddRange(Enumerable.Range(0, LetterCount));
        LetterOrder.Shuffle();
        var sizes = panParameters[Math.Clamp(LetterCount - 5, 0, panParameters.Length - 1)];
        Radius = sizes.Radius;
        for (var i = 0; i < LetterCount; i++) AddLetter(i, char.ToUpperInvariant(word[LetterOrder.IndexOf(i)]).ToString(), sizes);

        lineDrawer.letterPositions = LetterPositions;
        lineDrawer.panLettersList = panLettersList;
    }

    /// <summary>Empties the wheel after a win.</summary>
    public void ClearToReStart() => DataReset();

    public void PlayLetterAppearAni()
    {
        FadeDesk(isShow: true, atOnce: false);
        entranceAnimation = StartCoroutine(ShowLetters());
    }

    public void FadeDesk(bool isShow, bool atOnce)
    {
        deskTweener?.Kill();
        var alpha = isShow ? 1f : 0;
        if (atOnce) deskImage.Alpha = alpha;
        else deskTweener = deskImage.FadeTo(alpha, isShow ? 0.4f : 0.3f);
    }

    /// <summary>Submits a word of at least two letters to the board.</summary>
    public void CheckWord(string word)
    {
        collector.Value?.CollectReportWord(word.ToLowerInvariant());
        if (Master is { } master) master.gamePtr.Conjunction++;
        _gamePtr.slideCount++;
        _gamePtr.AnswerCheckQueue(word.ToUpperInvariant());
    }

    /// <summary>Restricts the wheel to one word, for lessons. An empty text allows all words again.</summary>
    public void SetFixedAnswer(string answer) => fixedAnswer = answer;

    public string GetFixedAnswer() => fixedAnswer;

    public void SetLineDrawer(bool isShow) => lineDrawer.Node.Active = isShow;

    /// <param name="word">The level's letters.</param>
    public void ReportWordList(string word) => collector.Value?.ReportWordList(word);

    /// <summary>Moves the letters to other places on the circle.</summary>
    public void Shuffle()
    {
        // While letters are linked, the click is part of a stroke that began and ended on the button.
        if (IsShuffling || lineDrawer.linkedWord != "" || panLettersList.Count < MinLetters) return;
        var previousOrder = LetterOrder.ToArray();
        // The new order must look different too. Before the first shuffle, the letters don't stand in the previous order yet.
        do LetterOrder.Shuffle();
        while (LetterOrder.SequenceEqual(previousOrder) || panLettersList.TrueForAll(letter => LetterOrder[letter.Slot] == panLettersList.IndexOf(letter)));
        StartCoroutine(ShuffleAni());
        Sound.instance?.Play(Sound.Others.Shuffle, 1);
        ReportDataManager.PlaySceneSortButtonClick($"{Data.LevelData.TotalSubWordIndex}", $"{Data.LevelData.CurrentLevel + 1}");
    }

    public void OnRightAnswer()
    {
        OnRepeatedAnswer();
        lineDrawer.Sparkle();
    }

    public void OnRepeatedAnswer()
    {
        foreach (var letter in lineDrawer.selectedPanLetter) letter.RightLettersEffect();
    }

    public void OnValidAnswer() => OnRepeatedAnswer();

    public void OnWrongAnswer()
    {
        foreach (var letter in lineDrawer.selectedPanLetter) letter.WrongLettersEffect();
        WordPreview.Shake();
        Sound.instance?.Play(Sound.Others.Wrong, 1);
    }

    protected override void OnUpdate() => collector.Value?.Update(Stage.Clock.Delta);

    protected override void OnDisable() => IsShuffling = false;

    private void OnSettingSlideShow(bool shows) => SetLineDrawer(!shows);

    private void DataReset()
    {
        entranceAnimation?.Stop();
        LetterOrder.Clear();
        LetterPositions.Clear();
        LetterLocalPositions.Clear();
        foreach (var letter in panLettersList) ObjectPool.instance.panLetterPool.Recycle(letter);
        panLettersList.Clear();
        SetColors();
        if (_gamePtr is not null)
        {
            _gamePtr.ExistAnswer -= OnRepeatedAnswer;
            _gamePtr.WrongAnswer -= OnWrongAnswer;
            _gamePtr.RightAnswer -= OnRightAnswer;
            _gamePtr.ValidAnswer -= OnValidAnswer;
        }
    }

    private void SetColors()
    {
        var level = Data.LevelData.gameLevelData;
        PreviewBackground.Color = lineDrawer.normalColor = level.PanColor;
        deskImage.Color = level.cellType == 1 ? DarkDesk : Color.White;
        ShuffleButton.Children[0].Color = level.cellType == 1 ? ShuffleOnDark : ShuffleColor;
    }

    private void AddLetter(int slot, string character, PanParameter sizes)
    {
        var (sin, cos) = MathF.SinCos(MathF.PI / 2 + slot * MathF.Tau / LetterCount);
        var position = new Vec2(cos, sin) * Radius;
        LetterLocalPositions.Add(position);
        LetterPositions.Add(LetterCircle.ToWorld(position));

        var letter = ObjectPool.instance.panLetterPool.Allocate();
        LetterCircle.Add(letter.Node);
        letter.Node.Active = true;
        letter.Reset();
        letter.letter = character;
        letter.Slot = slot;
        letter.letterRecognizeRadius = LineDrawer.RADIUS;
        letter.letterText.TextSize = sizes.LetterSize;
        letter.backImage.Size = (sizes.LetterRadius, sizes.LetterRadius);
        letter.Node.Position = position;
        (letter.maxScale, letter.minScale) = LetterCount >= NewLetterAniBeginLength ? (0.98f, 0.9f) : (1.1f, 1);
        panLettersList.Add(letter);
    }

    private IEnumerator<Wait> ShowLetters()
    {
        HasShownDialog = IsDialogOpen;
        yield return Wait.Seconds(delayBegin);
        var clip = LetterCount >= NewLetterAniBeginLength ? PanLetter.Show2 : PanLetter.Show;
        for (var i = 0; i < panLettersList.Count; i++)
        {
            yield return Wait.Seconds(aniinterval);
            panLettersList[i].ani.Play(clip);
        }
        // All words were found in an earlier session, but the game was closed before the win.
        if (!_gamePtr.IsGameFinish() && _gamePtr.CheckIsFull()) _gamePtr.GameComplete();
        if (_gamePtr.IsGameFinish()) yield break;
        OpenControl();
        if (StaticUI.Instance.halloweenMapLoading.Inloading) EventDispatcher.TriggerEvent(GlobalEvents.HalloweenMapLoadingFinished);
        lineDrawer.canControl = true;
        yield return Wait.Seconds(panLettersList.Count > 0 ? panLettersList[^1].ani.GetDuration(clip) : 0);
        HasShownDialog |= IsDialogOpen;
        yield return Wait.Until(() => IsIdle || _gamePtr.IsGameFinish());
        if (!_gamePtr.IsGameFinish()) _gamePtr.TryShowStartPopup();
    }

    private void OpenControl()
    {
        if (PlayMode.Current.EnablesInputWithWheel)
        {
            forbidenCtrlCover?.Active = false;
            SetLineDrawer(true);
        }
        PreAnimationFinish?.Invoke();
    }

    private IEnumerator<Wait> ShuffleAni()
    {
        IsShuffling = true;
        foreach (var letter in panLettersList)
        {
            letter.Node.MoveTo(Vec2.Zero, inTime).Ease(Ease.QuadIn);
            letter.letterText.FadeTo(0, inTime).Ease(Ease.QuadIn);
        }
        yield return Wait.Seconds(inTime + delayTime);
        for (var i = 0; i < panLettersList.Count; i++)
        {
            var letter = panLettersList[i];
            letter.Slot = LetterOrder.IndexOf(i);
            letter.Node.MoveTo(LetterLocalPositions[letter.Slot], outTime).Ease(Ease.BackOut);
            letter.letterText.FadeTo(1, outTime);
        }
        yield return Wait.Seconds(outTime);
        IsShuffling = false;
    }
}
