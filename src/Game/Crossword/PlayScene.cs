using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Builds the scene in which the levels of the word game are played: the board at the top, the letter wheel below it, and counters and
/// buttons around them. Each part is created by its own class; this class only positions the parts and connects them.
/// </summary>
public sealed class PlayScene
{
    /// <summary>The greatest width of everything except the board. In wider windows, these parts stay in the middle.</summary>
    private const float MaxFrameWidth = 900;

    private const float TopBarHeight = 118;
    private const float BoardMargin = 22;

    /// <summary>
    /// The height of the letter wheel's anchor, as a share of the window's height. In tall windows, the wheel and the controls around it are therefore
    /// a little higher.
    /// </summary>
    private const float WheelAnchorY = 0.11f;

    /// <summary>The height of the letter wheel's centre above its anchor.</summary>
    private const float WheelY = 130;

    /// <summary>The distance from the letter wheel's centre to the top of the word preview above it.</summary>
    private const float PreviewTop = 300;

    /// <summary>The middle of the free strip between the board and the letter wheel, measured from the wheel's anchor.</summary>
    private const float StripY = WheelY + PreviewTop - 44;

    // The parts of the scene begin outside the window, at these offsets from their final position, and slide in.
    private static readonly Vec2 AboveWindow = (0, 220);
    private static readonly Vec2 RightOfWindow = (400, 0);

    private readonly PlayMode mode;

    private readonly Node background = BackgroundChanger.Create();
    private readonly Pan wheel = Pan.Create();
    private readonly Node balance = CoinBalance.CreateShopButton();

    /// <summary>The parent of everything that flies across the scene, such as coins.</summary>
    private readonly Node flyLayer = new("FlyLayer") { Anchor = Fill };

    private readonly Node inputCover = new("InputCover") { Anchor = Fill, Touchable = true, Active = false };
    private readonly Label title = CreateTitle();
    private readonly Button dictionary = DictionaryButtonScript.Create();
    private readonly SkillManager hints = SkillManager.Create();
    private readonly ScoreComp score = ScoreComp.Create();
    private readonly Node bonusWords;
    private readonly GameTV videoButton = GameTV.Create();
    private readonly UserGuid tutorials;
    private readonly Node winMask = new Panel("WinMask")
    {
        Anchor = Fill, Color = Color.Black, Alpha = 0, Active = false, Touchable = true,
    };
    private readonly Node winDialog;
    private readonly Compliment compliment;
    private readonly ComboBGEffect comboGlow = ComboBGEffect.Create();
    private readonly GameAniComp slideAnimations;
    private readonly ComboManager combos;

    private PlayScene(PlayMode mode)
    {
        this.mode = mode;
        bonusWords = ExtraWordComponent.Create(wheel.WordPreview, flyLayer);
        tutorials = UserGuid.Create(balance);
        winDialog = mode.CreateWinDialog();
        compliment = Compliment.Create(score.scorePack, flyLayer);
        combos = new() { Compliment = compliment, _comboBGEffect = comboGlow };
        slideAnimations = new()
        {
            animationList = CreateTopBar(), scoreAnimation = CreateScorePanel(), _winMask = winMask,
        };
    }

    /// <summary>Creates the scene in which the levels of this mode are played.</summary>
    public static Node Build(PlayMode mode) => new PlayScene(mode).Build();

    private Canvas Build()
    {
        PlaceAroundWheel();
        var game = CreateGame();
        var baseGroup = new Node("BaseUIGroup") { Anchor = Fill, Children = [CreateBoard(game), wheel.Node, hints.Node] };
        var priorGroup = new Node("PriorUIGroup") { Anchor = Fill };
        var highestGroup = new Node("HighestUIGroup") { Anchor = Fill };
        var frame = CreateMainFrame(baseGroup, priorGroup);
        var highestFrame = CreateFrame(highestGroup);
        var levelMaster = new LevelMaster
        {
            BaseUIGroup = baseGroup, PriorUIGroup = priorGroup, HighestUIGroup = highestGroup,
            gamePtr = game, userGuide = tutorials, gameTV = videoButton,
        };
        var scene = new Canvas
        {
            Children = [
                background,
                new TopShade("#06203a66"),
                comboGlow.Node,
                frame,
                tutorials.Node,
                highestFrame,
                winMask,
                winDialog,
                new SceneOverlay(),
                new Node("ObjectPool") { Components = [CreatePools()] },
            ],
            Components = [
                slideAnimations,
                combos,
                levelMaster,
                new AdjustPlaceScene { Objects = [frame, highestFrame] },
                new PlaySceneStateController
                {
                    stateManager = new StateManager { refPool = CreateStateReferences(game) },
                },
            ],
        };
        mode.ExtendScene(scene, game);
        return scene;
    }

    // ---- the top bar ----

    /// <summary>Creates the buttons and counters at the top of the window, from left to right.</summary>
    private AnimationStatus[] CreateTopBar()
    {
        dictionary.Position = (172, -66);
        dictionary.Active = false;
        balance.Position = CoinBalance.CornerOffset;
        return [
            CreateSlidingPart("Settings", TopLeft, AboveWindow, delay: 0.1f, CreateSettingsButton(), dictionary),
            CreateSlidingPart("Title", Top, AboveWindow, delay: 0.2f, title),
            CreateSlidingPart("Balance", TopRight, AboveWindow, delay: 0.3f, balance),
        ];
    }

    private static Button CreateSettingsButton() => new()
    {
        Name = "SettingsButton", Picture = Theme.Blue.Square, Icon = "ui/gear", Size = (92, 92), Position = (66, -66),
        Click = () => StaticUI.Instance.ShowSetting(true, false),
    };

    /// <summary>Creates the label with the level's name. It fits between the dictionary button and the coin balance.</summary>
    private static Caption CreateTitle() => new("", Theme.Heading, Theme.Blue)
    {
        Name = "LevelName", Y = -66, Size = (270, 60), MinTextSize = Theme.Small,
    };

    // ---- the board ----

    private BaseGame CreateGame() => mode.CreateBoard(new()
    {
        ShownCells = new("CellShow"), HiddenCells = new("CellNotShow"),
        Wheel = wheel, WordPreview = wheel.WordPreview.Node, InputCover = inputCover,
        LevelTitle = title, DictionaryButton = dictionary,
        Hints = hints, Tutorials = tutorials, BonusWords = bonusWords.Get<ExtraWordComponent>(),
        Combos = combos, ScorePanel = score, ScoreStar = score.scorePack, Animations = slideAnimations,
    });

    /// <summary>Creates the board. It fills the space between the top bar and the word preview.</summary>
    private static Node CreateBoard(BaseGame game)
    {
        const float bottom = WheelY + PreviewTop + BoardMargin;
        return new("WordRegion")
        {
            Anchor = new((0.5f, WheelAnchorY), (0.5f, 1)), Size = (0, -TopBarHeight - bottom), Y = (bottom - TopBarHeight) / 2,
            Children = [game.Parts.HiddenCells, game.Parts.ShownCells], Components = [new WindowWidth(), game],
        };
    }

    // ---- the wheel and the parts around it ----

    private void PlaceAroundWheel()
    {
        var wheelAnchor = At(0.5f, WheelAnchorY);
        wheel.forbidenCtrlCover = inputCover;
        wheel.Node.Anchor = wheelAnchor;
        wheel.Node.Y = WheelY;
        compliment.Node.Anchor = wheelAnchor;
        compliment.Node.Y = WheelY + wheel.WordPreview.Node.Y + 6;

        hints.Node.Anchor = new((0, WheelAnchorY), (1, WheelAnchorY));
        hints.Node.Y = WheelY;
        hints.specificHint._chooseALetter.Anchor = wheelAnchor;
        hints.specificHint._chooseALetter.Y = StripY;
        videoButton.Node.Anchor = Left;
        videoButton.Node.Position = (SkillManager.ButtonMargin, PreviewTop - 24);
        hints.BackSkill.Add(videoButton.Node);

        bonusWords.Anchor = At(1, WheelAnchorY);
        bonusWords.Position = (-SkillManager.ButtonMargin, WheelY - SkillManager.ButtonOffset);
    }

    private AnimationStatus CreateScorePanel()
    {
        var holder = new Node { Position = (-90, StripY), Children = [score.Node] };
        return CreateSlidingPart("ScorePanel", At(1, WheelAnchorY), RightOfWindow, delay: 0, holder);
    }

    // ---- frames, pools and helpers ----

    /// <summary>Creates the node that contains all parts of the scene, from back to front.</summary>
    private Node CreateMainFrame(Node baseGroup, Node priorGroup) => CreateFrame([
        compliment.Node,
        baseGroup,
        inputCover,
        .. slideAnimations.animationList.Select(static part => part.Node),
        slideAnimations.scoreAnimation!.Node,
        bonusWords,
        BeeMgr.Create(At(1, WheelAnchorY), StripY),
        hints.specificHint._rawImage,
        priorGroup,
        hints.specificHint._chooseALetter,
        hints.specificHint.SpecialHintCloseButton,
        flyLayer,
    ]);

    private ObjectPool CreatePools() => new()
    {
        cellPrefab = () => Cell.Create(wheel.WordPreview, balance, flyLayer),
        panLetterPrefab = PanLetter.Create,
    };

    /// <summary>Collects the parts of the scene that are needed to start a level and to show the win.</summary>
    private RefPool CreateStateReferences(BaseGame game) => new()
    {
        wordRegion = game, Wheel = wheel, skillManager = hints, CG_skills = [hints.Node, bonusWords], CG_pan = wheel.Node,
        scoreComp = score, baChanger = background.Get<BackgroundChanger>()!, WinDialogObject = winDialog,
    };

    /// <summary>Creates a centred node that is as high as its parent and at most <see cref="MaxFrameWidth"/> wide.</summary>
    public static Node CreateFrame(params Node[] children) => new("Frame")
    {
        Anchor = new((0.5f, 0), (0.5f, 1)), Components = [new LimitedWidth(MaxFrameWidth)], Children = children,
    };

    /// <summary>Creates a part of the scene that slides in when a level starts. The children are positioned relative to the anchor.</summary>
    /// <param name="hiddenOffset">Where the part is before it slides in, relative to the anchor.</param>
    /// <param name="delay">Seconds before it slides in.</param>
    private static AnimationStatus CreateSlidingPart(string name, Anchor anchor, Vec2 hiddenOffset, float delay, params Node[] children)
    {
        var slide = new AnimationStatus { OutScreenPos = hiddenOffset, GameStartDelay = delay };
        _ = new Node(name) { Anchor = anchor, Children = children, Components = [slide] };
        return slide;
    }

    /// <summary>Makes a node as wide as the window minus a margin, even if its parent is narrower.</summary>
    private sealed class WindowWidth : Component
    {
        private const float Margin = 18;

        protected override void OnCreate() => OnUpdate();
        protected override void OnUpdate() => Node.Width = Canvas.GetFittedSize(Canvas.WordGameSize, null).X - 2 * Margin;
    }

    /// <summary>Makes a node as wide as its parent, up to a limit.</summary>
    private sealed class LimitedWidth(float maxWidth) : Component
    {
        protected override void OnCreate() => Fit();
        protected override void OnUpdate() => Fit();

        private void Fit() => Node.Width = Math.Min(Node.Parent!.RealSize.X, maxWidth);
    }
}
