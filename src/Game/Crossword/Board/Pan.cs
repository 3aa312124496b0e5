namespace Quillet.Game;

/// <summary>The letter wheel. The player swipes over the level's letters, which stand in a circle, to form words.</summary>
public sealed partial class Pan : Component
{
    // Seconds before the first letter appears, and between two letters.
    private const float EntranceDelay = 0.2f;
    private const float LetterInterval = 0.04f;

    private const float DiscSide = 462;
    private const float CenterScale = 0.6f;
    private const float PreviewHeight = 256;

    private static readonly Color DarkDisc = "#2c4a6b";
    private static readonly Color ShuffleColor = "#41699a";
    private static readonly Color ShuffleColorOnDark = "#b9d2ee";

    /// <summary>Reports the words that the player tries. Shared by all wheels of the game.</summary>
    private static readonly PerStage<WordCollector?> CollectorPerStage = new();

    /// <summary>The board of the current level. Null before the first one.</summary>
    private BaseGame board = null!;

    private Tween? discFade;
    private Coroutine? entranceAnimation;
    private string fixedAnswer = "";
    private bool isListening;

    /// <summary>The disc behind the letters.</summary>
    public required Panel deskImage { get; init; }

    public required Button ShuffleButton { get; init; }
    public required LetterCircle Circle { get; init; }
    public required LineDrawer lineDrawer { get; init; }

    /// <summary>Blocks input on the board and the wheel until the wheel's letters have appeared.</summary>
    public Node? forbidenCtrlCover { get; set; }

    /// <summary>Called when the wheel's letters have appeared.</summary>
    public Action? PreAnimationFinish { get; set; }

    /// <summary>Whether a dialog, such as an offer, was open while the wheel's letters appeared.</summary>
    public bool HasShownDialog { get; private set; }

    public List<PanLetter> panLettersList => Circle.Letters;
    public TextPreview WordPreview => lineDrawer.textPreview;

    /// <summary>Whether the player isn't swiping, and nothing covers the scene, such as a dialog or a tutorial.</summary>
    public bool IsIdle =>
        !lineDrawer.isDragging && !StaticUI.Instance.IsSceneCovered && !StaticUI.Instance.HasSomethingShow();

    private static bool IsDialogOpen => DialogController.Instance?.Current is not null;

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
        var disc = new Panel("Desk") { Picture = "ui/wheel", Size = (DiscSide, DiscSide), Children = [shuffle] };
        var circle = new LetterCircle();
        var center = new Node("Center") { Scale = (CenterScale, CenterScale), Components = [circle] };
        var lineDrawer = LineDrawer.Create(preview);
        var wheel = new Pan { deskImage = disc, ShuffleButton = shuffle, Circle = circle, lineDrawer = lineDrawer };
        lineDrawer.Wheel = wheel;
        shuffle.Click = wheel.Shuffle;
        _ = new Node("Pan")
        {
            Size = (DiscSide, DiscSide), Touchable = true,
            Children = [disc, lineDrawer.Node, center, preview.Node],
            Components = [wheel],
        };
        return wheel;
    }

    // ---- the start of a level ----

    /// <summary>Hides the wheel and prepares it for a new level.</summary>
    public void RestartPan()
    {
        discFade?.Kill();
        deskImage.Alpha = 0;
        if (!isListening) EventDispatcher.AddEventListener<bool>(GlobalEvents.OnSettingSlideShow, OnSettingSlideShow);
        isListening = true;
        CollectorPerStage.Value ??= new();
        CollectorPerStage.Value.OnInit();
    }

    /// <summary>Creates the letters of a level. They are invisible until <see cref="PlayLetterAppearAni"/> is called.</summary>
    public void Load(BaseGame newBoard, string characters)
    {
        ClearToReStart();
        board = newBoard;
        board.ExistAnswer += AnimateRightLetters;
        board.WrongAnswer += OnWrongAnswer;
        board.RightAnswer += OnRightAnswer;
        board.ValidAnswer += AnimateRightLetters;
        Circle.Load(characters);
        lineDrawer.letterPositions = Circle.WorldPositions;
        lineDrawer.panLettersList = Circle.Letters;
    }

    /// <summary>Removes the wheel's letters after a win.</summary>
    public void ClearToReStart()
    {
        entranceAnimation?.Stop();
        Circle.Clear();
        SetColors();
        if (board is null) return;
        board.ExistAnswer -= AnimateRightLetters;
        board.WrongAnswer -= OnWrongAnswer;
        board.RightAnswer -= OnRightAnswer;
        board.ValidAnswer -= AnimateRightLetters;
    }

    private void SetColors()
    {
        var level = Data.LevelData.gameLevelData;
        lineDrawer.normalColor = level.PanColor;
        WordPreview.ImageBG.Color = level.PanColor;
        deskImage.Color = level.HasDarkCells ? DarkDisc : Color.White;
        ShuffleButton.Children[0].Color = level.HasDarkCells ? ShuffleColorOnDark : ShuffleColor;
    }

    /// <summary>Shows the wheel and its letters with an animation. Then the player can swipe, and a tutorial or an offer may open.</summary>
    public void PlayLetterAppearAni()
    {
        discFade?.Kill();
        discFade = deskImage.FadeTo(1, 0.4f);
        entranceAnimation = StartCoroutine(ShowLetters());
    }

    private IEnumerator<Wait> ShowLetters()
    {
        HasShownDialog = IsDialogOpen;
        yield return Wait.Seconds(EntranceDelay);
        for (var i = 0; i < panLettersList.Count; i++)
        {
            yield return Wait.Seconds(LetterInterval);
            panLettersList[i].Animator.Play(PanLetter.ShowClip);
        }
        // The game may have been closed after the last word was found, but before the win. The level ends now.
        if (!board.IsGameFinish() && board.CheckIsFull()) board.GameComplete();
        if (board.IsGameFinish()) yield break;
        EnableInput();
        if (StaticUI.Instance.halloweenMapLoading.Inloading)
            EventDispatcher.TriggerEvent(GlobalEvents.HalloweenMapLoadingFinished);
        lineDrawer.canControl = true;
        yield return Wait.Seconds(panLettersList.Count > 0 ? panLettersList[^1].Animator.GetDuration(PanLetter.ShowClip) : 0);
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

    // ---- swiped words ----

    /// <summary>Submits a word of at least two letters to the board.</summary>
    public void CheckWord(string word)
    {
        CollectorPerStage.Value?.CollectReportWord(word.ToLowerInvariant());
        if (LevelMaster.Instance is { } master) master.gamePtr.Conjunction++;
        board.slideCount++;
        board.AnswerCheckQueue(word.ToUpperInvariant());
    }

    /// <summary>Shows the player that a single letter isn't a word. This doesn't count as a mistake.</summary>
    public void RejectSingleLetter()
    {
        if (LevelMaster.Instance is not { } master) return;
        master.gamePtr.WrongAnswer?.Invoke();
        master.gamePtr.TryShowWordTutorial();
    }

    /// <summary>Reports the words that the player has tried in this level, if the configuration asks for it.</summary>
    public void ReportWordList(string levelLetters) => CollectorPerStage.Value?.ReportWordList(levelLetters);

    private void OnRightAnswer()
    {
        AnimateRightLetters();
        lineDrawer.Sparkle();
    }

    private void AnimateRightLetters()
    {
        foreach (var letter in lineDrawer.selectedPanLetter) letter.RightLettersEffect();
    }

    private void OnWrongAnswer()
    {
        foreach (var letter in lineDrawer.selectedPanLetter) letter.WrongLettersEffect();
        WordPreview.Shake();
        Sound.Instance?.Play(Sound.Others.Wrong, 1);
    }

    protected override void OnUpdate() => CollectorPerStage.Value?.Update(Stage.Clock.Delta);

    // ---- what the player can do ----

    /// <summary>Allows only one word on the wheel, for tutorials. An empty text allows all words again.</summary>
    public void SetFixedAnswer(string answer) => fixedAnswer = answer;

    public string GetFixedAnswer() => fixedAnswer;

    /// <summary>Enables or disables swiping.</summary>
    public void SetLineDrawer(bool isEnabled) => lineDrawer.Node.Active = isEnabled;

    private void OnSettingSlideShow(bool isSettingVisible) => SetLineDrawer(!isSettingVisible);

    /// <summary>Moves the letters to other places on the circle.</summary>
    public void Shuffle()
    {
        // If letters are linked, the click belongs to a swipe that began and ended on the shuffle button.
        if (lineDrawer.linkedWord != "" || !Circle.TryShuffle()) return;
        Sound.Instance?.Play(Sound.Others.Shuffle, 1);
        ReportDataManager.PlaySceneSortButtonClick($"{Data.LevelData.TotalSubWordIndex}", $"{Data.LevelData.CurrentLevel + 1}");
    }

    // ---- tutorials ----

    /// <summary>Starts the first tutorial that is due in this level. Returns whether there was one.</summary>
    public bool CheckUserGuide() => DueTutorial.TryStart(board, HasShownDialog);

    /// <summary>Closes the tutorial about swiping words as soon as the player links letters.</summary>
    public void CloseWordTutorial()
    {
        if (LevelMaster.Instance is not { } master) return;
        if (PlayMode.Current.GetWordTutorial(master.gamePtr) != UserGuid.GuideType.None)
            master.userGuide?.InitUserGuide(UserGuid.GuideType.None);
    }

    /// <summary>
    /// Runs an action after a delay, as soon as the player isn't swiping and nothing else is open. Use this to show something that the player hasn't
    /// asked for. If the level ends first, the action doesn't run.
    /// </summary>
    public void RunWhenIdle(float seconds, Action action) => StartCoroutine(WaitAndRun(seconds, action));

    private IEnumerator<Wait> WaitAndRun(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        yield return Wait.Until(() => IsIdle || board.IsGameFinish());
        if (!board.IsGameFinish()) action();
    }
}
