using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Builds the scene in which the levels of the word game are played: the board at the top, the letter wheel below it, and counters and
/// buttons around them. Each part is created by its own class; this class only positions the parts and connects them.
/// </summary>
public static class PlayScene
{
    /// <summary>In wide windows everything except the board keeps this width and stays in the middle.</summary>
    private const float MaxFrameWidth = 900;

    private const float TopBarHeight = 118, BoardMargin = 22;

    /// <summary>The wheel and what surrounds it are anchored at this share of the window's height, so tall windows move them up a little.</summary>
    private const float WheelAnchorY = 0.11f;

    private static readonly Anchor WheelRow = new((0, WheelAnchorY), (1, WheelAnchorY));

    /// <summary>The wheel's centre, above its anchor.</summary>
    private const float WheelY = 130;

    /// <summary>From the wheel's centre to the top of the word preview.</summary>
    private const float PreviewTop = 300;

    /// <summary>The middle of the free strip between the board and the wheel, above the wheel's anchor.</summary>
    private const float StripY = WheelY + PreviewTop - 44;

    // Offsets at which parts wait outside the window before they slide in.
    private static readonly Vec2 AboveWindow = (0, 220), RightOfWindow = (400, 0);

    public static Node Build(PlayMode mode)
    {
        var background = BackgroundChanger.Create();
        var wheel = Pan.Create();
        var balance = CoinBalance.CreateShopButton();
        var flyLayer = new Node("FlyLayer") { Anchor = Fill };
        var inputCover = new Node("InputCover") { Anchor = Fill, Touchable = true, Active = false };
        wheel.forbidenCtrlCover = inputCover;
        (wheel.Node.Anchor, wheel.Node.Y) = (At(0.5f, WheelAnchorY), WheelY);

        // The title is narrow enough to fit between the dictionary button and the coin balance.
        var title = new Caption("", Theme.Heading, Theme.Blue) { Name = "LevelName", Y = -66, Size = (270, 60), MinTextSize = Theme.Small };
        var dictionary = DictionaryButtonScript.Create();
        dictionary.Position = (172, -66);
        dictionary.Active = false;
        var topLeft = CreateSlidingPart("Settings", TopLeft, AboveWindow, delay: 0.1f, CreateSettingsButton(), dictionary);
        var top = CreateSlidingPart("Title", Top, AboveWindow, delay: 0.2f, title);
        balance.Position = CoinBalance.CornerOffset;
        var topRight = CreateSlidingPart("Balance", TopRight, AboveWindow, delay: 0.3f, balance);

        var hints = SkillManager.Create();
        (hints.Node.Anchor, hints.Node.Y) = (WheelRow, WheelY);
        var specificHint = hints.specificHint;
        (specificHint._chooseALetter.Anchor, specificHint._chooseALetter.Y) = (At(0.5f, WheelAnchorY), StripY);
        var score = ScoreComp.Create();
        var scoreHolder = new Node { Position = (-90, StripY), Children = [score.Node] };
        var scorePanel = CreateSlidingPart("ScorePanel", At(1, WheelAnchorY), RightOfWindow, delay: 0, scoreHolder);
        var bonusWords = ExtraWordComponent.Create(wheel.WordPreview, flyLayer);
        (bonusWords.Anchor, bonusWords.Position) = (At(1, WheelAnchorY), (-84, WheelY - SkillManager.ButtonOffset));
        var video = GameTV.Create();
        (video.Node.Anchor, video.Node.Position) = (Left, (84, PreviewTop - 24));
        hints.BackSkill.Add(video.Node);
        var guide = UserGuid.Create(balance);

        var mask = new Panel("WinMask") { Anchor = Fill, Color = Color.Black, Alpha = 0, Active = false, Touchable = true };
        var slideAnimations = new GameAniComp { animationList = [topLeft, top, topRight], scoreAnimation = scorePanel, _winMask = mask };
        var winDialog = mode.CreateWinDialog();
        var compliment = Compliment.Create(score.scorePack, flyLayer);
        var comboGlow = ComboBGEffect.Create();
        (compliment.Node.Anchor, compliment.Node.Y) = (At(0.5f, WheelAnchorY), WheelY + wheel.WordPreview.Node.Y + 6);
        var combos = new ComboManager { _compliment = compliment, _comboBGEffect = comboGlow };

        var shownCells = new Node("CellShow");
        var hiddenCells = new Node("CellNotShow");
        var game = mode.CreateBoard(new()
        {
            ShownCells = shownCells, HiddenCells = hiddenCells, Animations = slideAnimations, LevelTitle = title,
            Wheel = wheel, InputCover = inputCover,
            WordPreview = wheel.WordPreview.Node,
            Hints = hints, Combos = combos, Lessons = guide, ScorePanel = score, ScoreStar = score.scorePack,
            BonusWords = bonusWords.Get<ExtraWordComponent>(), DictionaryButton = dictionary,
        });
        var boardBottom = WheelY + PreviewTop + BoardMargin;
        var board = new Node("WordRegion")
        {
            Anchor = new((0.5f, WheelAnchorY), (0.5f, 1)), Size = (0, -TopBarHeight - boardBottom), Y = (boardBottom - TopBarHeight) / 2,
            Children = [hiddenCells, shownCells], Components = [new WindowWidth(), game],
        };

        var baseGroup = new Node("BaseUIGroup") { Anchor = Fill, Children = [board, wheel.Node, hints.Node] };
        var priorGroup = new Node("PriorUIGroup") { Anchor = Fill };
        var highestGroup = new Node("HighestUIGroup") { Anchor = Fill };
        var pools = new ObjectPool
        {
            cellPrefab = () => Cell.Create(wheel.WordPreview, balance, flyLayer),
            panLetterPrefab = PanLetter.Create,
        };
        var refs = new RefPool
        {
            wordRegion = game, _pan = wheel, skillManager = hints, CG_skills = [hints.Node, bonusWords], CG_pan = wheel.Node,
            scoreComp = score, baChanger = background.Get<BackgroundChanger>()!, WinDialogObject = winDialog,
        };

        var frame = CreateFrame(
            compliment.Node,
            baseGroup,
            inputCover,
            topLeft.Node, top.Node, topRight.Node, scorePanel.Node,
            bonusWords,
            BeeMgr.Create(At(1, WheelAnchorY), StripY),
            specificHint._rawImage,
            priorGroup,
            specificHint._chooseALetter, specificHint.SpecialHintCloseButton,
            flyLayer);
        var highestFrame = CreateFrame(highestGroup);
        var scene = new Canvas
        {
            Children = [
                background,
                new TopShade("#06203a66"),
                comboGlow.Node,
                frame,
                guide.Node,
                highestFrame,
                mask,
                winDialog,
                new SceneOverlay(),
                new Node("ObjectPool") { Components = [pools] },
            ],
            Components = [
                slideAnimations,
                combos,
                new LevelMaster
                {
                    BaseUIGroup = baseGroup, PriorUIGroup = priorGroup, HighestUIGroup = highestGroup, gamePtr = game, userGuide = guide, gameTV = video,
                },
                new AdjustPlaceScene { objects = [frame, highestFrame] },
                new PlaySceneStateController { stateManager = new StateManager { refPool = refs } },
            ],
        };
        mode.ExtendScene(scene, game);
        return scene;
    }

    /// <summary>Creates a centred node as high as its parent and as wide, up to <see cref="MaxFrameWidth"/>.</summary>
    public static Node CreateFrame(params Node[] children) => new("Frame")
    {
        Anchor = new((0.5f, 0), (0.5f, 1)), Components = [new LimitedWidth(MaxFrameWidth)], Children = children,
    };

    private static Button CreateSettingsButton() => new()
    {
        Name = "SettingsButton", Picture = Theme.Blue.Square, Icon = "ui/gear", Size = (92, 92), Position = (66, -66),
        Click = () => StaticUI.Instance.ShowSetting(true, false),
    };

    /// <summary>Creates a part that slides in when a level starts. Its children are positioned relative to the anchor.</summary>
    /// <param name="hiddenOffset">Where the part waits, relative to the anchor.</param>
    /// <param name="delay">Seconds before it slides in.</param>
    private static AnimationStatus CreateSlidingPart(string name, Anchor anchor, Vec2 hiddenOffset, float delay, params Node[] children)
    {
        var slide = new AnimationStatus { OutScreenPos = hiddenOffset, GameStartDelay = delay };
        _ = new Node(name) { Anchor = anchor, Children = children, Components = [slide] };
        return slide;
    }

    /// <summary>Keeps a node as wide as the window, except for a margin, even inside a narrower parent.</summary>
    private sealed class WindowWidth : Component
    {
        private const float Margin = 18;

        protected override void OnCreate() => OnUpdate();
        protected override void OnUpdate() => Node.Width = Canvas.GetFittedSize(Canvas.WordGameSize, null).X - 2 * Margin;
    }

    /// <summary>Keeps a node as wide as its parent, up to a limit.</summary>
    private sealed class LimitedWidth(float maxWidth) : Component
    {
        protected override void OnCreate() => Fit();
        protected override void OnUpdate() => Fit();

        private void Fit() => Node.Width = Math.Min(Node.Parent!.RealSize.X, maxWidth);
    }
}
