using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Where the levels of the word game are played: the board above, the wheel below it, what the player has and can do
/// around them. Every piece is made by its own class; here it gets its place.
/// </summary>
public static class PlayScene
{
    /// <summary>On wide windows all stays together in the middle. Only the board spreads: nothing stands beside it.</summary>
    private const float Widest = 900;

    // From the top and from the bottom, in canvas units. Tall windows move the wheel up a little.
    private const float TopBar = 118, WheelMiddle = 130, PreviewTop = 300, Gap = 22;
    /// <summary>The middle of what is free between the board and the wheel.</summary>
    private const float Strip = WheelMiddle + PreviewTop - 44;
    private const float WheelShare = 0.11f;
    private static readonly Anchor WheelRow = new((0, WheelShare), (1, WheelShare));

    // Where pieces wait outside.
    private static readonly Vec2 Above = (0, 220), Aside = (400, 0);

    public static Node Build(PlayMode mode)
    {
        var background = BackgroundChanger.Create();
        var wheel = Pan.Create();
        var balance = CoinBalance.CreateShopButton();
        var flying = new Node("FlyLayer") { Anchor = Fill };
        var cover = new Node("InputCover") { Anchor = Fill, Touchable = true, Active = false };
        wheel.forbidenCtrlCover = cover;
        (wheel.Node.Anchor, wheel.Node.Y) = (At(0.5f, WheelShare), WheelMiddle);

        // Between the button beside the settings and the purse
        var title = new Caption("", Theme.Heading, Theme.Blue) { Name = "LevelName", Y = -66, Size = (270, 60), MinTextSize = Theme.Small };
        var dictionary = DictionaryButtonScript.Create();
        (dictionary.Position, dictionary.Active) = ((172, -66), false);
        var topLeft = Piece("Settings", TopLeft, Above, 0.1f, SettingsButton(), dictionary);
        var top = Piece("Title", Top, Above, 0.2f, title);
        balance.Position = CoinBalance.CornerOffset;
        var topRight = Piece("Balance", TopRight, Above, 0.3f, balance);

        var hints = SkillManager.Create();
        (hints.Node.Anchor, hints.Node.Y) = (WheelRow, WheelMiddle);
        var picking = hints.specificHint;
        (picking._chooseALetter.Anchor, picking._chooseALetter.Y) = (At(0.5f, WheelShare), Strip);
        var score = ScoreComp.Create();
        var scorePanel = Piece("ScorePanel", At(1, WheelShare), Aside, 0, new Node { Position = (-90, Strip), Children = [score.Node] });
        var bonusWords = ExtraWordComponent.Create(wheel.textPreview, flying);
        (bonusWords.Anchor, bonusWords.Position) = (At(1, WheelShare), (-84, WheelMiddle - SkillManager.ButtonOffset));
        var video = GameTV.Create();
        (video.Node.Anchor, video.Node.Position) = (Left, (84, PreviewTop - 24));
        hints.BackSkill.Add(video.Node);
        var guide = UserGuid.Create(balance);

        var mask = new Panel("WinMask") { Anchor = Fill, Color = Color.Black, Alpha = 0, Active = false, Touchable = true };
        var slides = new GameAniComp { animationList = [topLeft, top, topRight], scoreAnimation = scorePanel, _winMask = mask };
        var winDialog = mode.CreateWinDialog();
        var (praise, glow) = (Compliment.Create(score.scorePack, flying), ComboBGEffect.Create());
        (praise.Node.Anchor, praise.Node.Y) = (At(0.5f, WheelShare), WheelMiddle + wheel.textPreview.Node.Y + 6);
        var combos = new ComboManager { _compliment = praise, _comboBGEffect = glow };

        var (shown, hidden) = (new Node("CellShow"), new Node("CellNotShow"));
        var game = mode.CreateBoard(new()
        {
            cellShowTrans = shown, cellNotShowTrans = hidden, gameAniComp = slides, levelName = title, _pan = wheel, forbidenCtrlCover = cover,
            textPreviewTrans = wheel.textPreview.Node,
            _skillManager = hints, _comboManager = combos, _userguid = guide, scoreComp = score, scorePack = score.scorePack,
            ExtraWordController = bonusWords.Get<ExtraWordComponent>(), m_dicIcon = dictionary,
        });
        var bottom = WheelMiddle + PreviewTop + Gap;
        var board = new Node("WordRegion")
        {
            Anchor = new((0.5f, WheelShare), (0.5f, 1)), Size = (0, -TopBar - bottom), Y = (bottom - TopBar) / 2,
            Children = [hidden, shown], Components = [new Wide(), game],
        };

        var baseGroup = new Node("BaseUIGroup") { Anchor = Fill, Children = [board, wheel.Node, hints.Node] };
        var priorGroup = new Node("PriorUIGroup") { Anchor = Fill };
        var highestGroup = new Node("HighestUIGroup") { Anchor = Fill };
        var pools = new ObjectPool
        {
            cellPrefab = () => Cell.Create(wheel.textPreview, balance, flying),
            panLetterPrefab = PanLetter.Create,
        };
        var refs = new RefPool
        {
            wordRegion = game, _pan = wheel, skillManager = hints, CG_skills = [hints.Node, bonusWords], CG_pan = wheel.Node,
            scoreComp = score, baChanger = background.Get<BackgroundChanger>()!, WinDialogObject = winDialog,
        };

        var frame = CreateFrame(
            praise.Node,
            baseGroup,
            cover,
            topLeft.Node, top.Node, topRight.Node, scorePanel.Node,
            bonusWords,
            BeeMgr.Create(At(1, WheelShare), Strip),
            picking._rawImage,
            priorGroup,
            picking._chooseALetter, picking.SpecialHintCloseButton,
            flying);
        var highest = CreateFrame(highestGroup);
        var scene = new Canvas
        {
            Children = [
                background,
                new TopShade("#06203a66"),
                glow.Node,
                frame,
                guide.Node,
                highest,
                mask,
                winDialog,
                new SceneOverlay(),
                new Node("ObjectPool") { Components = [pools] },
            ],
            Components = [
                slides,
                combos,
                new LevelMaster
                {
                    BaseUIGroup = baseGroup, PriorUIGroup = priorGroup, HighestUIGroup = highestGroup, gamePtr = game, userGuide = guide, gameTV = video,
                },
                new AdjustPlaceScene { objects = [frame, highest] },
                new PlaySceneStateController { stateManager = new StateManager { refPool = refs } },
            ],
        };
        mode.ExtendScene(scene, game);
        return scene;
    }

    /// <summary>As high as the window, and as wide as what is played with may spread.</summary>
    public static Node CreateFrame(params Node[] children) => new("Frame")
    {
        Anchor = new((0.5f, 0), (0.5f, 1)), Components = [new Narrow(Widest)], Children = children,
    };

    private static Button SettingsButton() => new()
    {
        Name = "SettingsButton", Picture = Theme.Blue.Square, Icon = "ui/gear", Size = (92, 92), Position = (66, -66),
        Click = () => StaticUI.Instance.ShowSetting(true, false),
    };

    /// <summary>Something that slides in when a level starts. Its place is the anchor; what it holds is laid out from there.</summary>
    private static AnimationStatus Piece(string name, Anchor anchor, Vec2 outside, float delay, params Node[] children)
    {
        var slide = new AnimationStatus { OutScreenPos = outside, GameStartDelay = delay };
        _ = new Node(name) { Anchor = anchor, Children = children, Components = [slide] };
        return slide;
    }

    /// <summary>Keeps a node nearly as wide as the window, whatever it lies in.</summary>
    private sealed class Wide : Component
    {
        private const float Margin = 18;

        protected override void OnCreate() => OnUpdate();
        protected override void OnUpdate() => Node.Width = Canvas.GetFittedSize(Canvas.WordGameSize, null).X - 2 * Margin;
    }

    /// <summary>Keeps a node as wide as its parent, up to a limit.</summary>
    private sealed class Narrow(float widest) : Component
    {
        protected override void OnCreate() => Fit();
        protected override void OnUpdate() => Fit();

        private void Fit() => Node.Width = Math.Min(Node.Parent!.RealSize.X, widest);
    }
}
