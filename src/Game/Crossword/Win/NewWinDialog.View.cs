using static Quillet.Engine.Anchor;
using static Quillet.Engine.Theme;

namespace Quillet.Game;

/// <summary>The nodes of the win dialog and their animations.</summary>
public partial class NewWinDialog
{
    // Names of the animation clips.
    private const string StartClip = "IsStart", ScoreClip = "IsScore", GiftClip = "IsGift", FinishClip = "IsFinish";
    private const string ExitClip = "IsExit", WordsPaidClip = "winbackani";

    // Seconds for the flight of a coin from the gift, and of a coin for a bonus word.
    private const float GiftFlightDuration = 0.7f, CoinFlightDuration = 0.5f;

    /// <summary>Seconds between the first and the last coin for bonus words.</summary>
    private const float CoinStartSpread = 0.4f;

    private const float FirstStarDelay = 0.2f, StarInterval = 0.12f, StarDuration = 0.2f, ButtonDelay = 0.25f;
    private const float PointsWidth = 274;

    private static readonly string[] Cheers = ["Excellent!", "Wonderful!", "Well done!", "Brilliant!", "Splendid!", "Bravo!"];

    private readonly Node flyLayer = new("Flying") { Anchor = Fill };
    private readonly Panel rays = new("Rays")
    {
        Picture = "ui/rays", Size = (1800, 1800), Y = 250, Color = "#ffffff38", Components = [new Rotate { degreesPerSecond = 4 }],
    };
    private readonly Panel[] stars = [CreateStar((-134, 84), 122, 12), CreateStar((134, 84), 122, -12), CreateStar((0, 118), 168, 0)];
    private readonly Label gainText = new("Gain") { TextSize = Small, Color = Green.Dark };
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Tints = ["#fff3b0", "#ffd76b", Color.White], Lifetime = (0.35f, 0.7f), Speed = (160, 460), Drag = 3,
        ParticleSize = (16, 44), SizesOverLifetime = [1, 0], Anchor = Top, IgnoresLayout = true, UsesWorldSpace = true,
    };
    private readonly Particles confetti = new("Confetti")
    {
        Picture = "ui/confetti", Size = (460, 40), Y = 260, Lifetime = (2, 3.4f), Speed = (300, 950), Direction = (35, 145), Gravity = (0, -820),
        Drag = 0.9f, Spin = (-200, 200), Tumble = (0.5f, 2), Tints = [Coral, Gold, Blue, Green, Purple],
        ColorsOverLifetime = [Color.White, Color.White, Color.White, Color.Clear],
    };

    private readonly winFriendComp friends = new();
    private readonly Node otherGame = new("OtherGame") { Anchor = BottomLeft, Position = (96, 110) };

    private Card card = null!;

    /// <summary>The number of coins that the bonus words have brought. Unlike <see cref="wordCoins"/>, it isn't reset when the coins are paid.</summary>
    private int wordCoinsWon;

    public Node ContentCanvasGroup { get; private set; } = null!;

    /// <summary>The parent of the coin balance, in the same place as during the level.</summary>
    public Node m_rubyCanvasGroup { get; private set; } = null!;

    public Node RubyBalance { get; } = CoinBalance.Create();
    public Animator Ani { get; } = new();
    public Animator m_bonusBackAni { get; } = new();

    /// <summary>Shown instead of <see cref="LevelCompleteText"/> when the player has replayed a level.</summary>
    public Label ReplayedLevelText { get; } = new("Description") { TextSize = Title, Color = Ink };

    /// <summary>Says that the level is complete. The text is narrower than the card, to leave room for the gift beside it.</summary>
    public Label LevelCompleteText { get; } = new("LvCompleteText") { TextSize = Heading, Color = Ink, Size = (380, 48), MinTextSize = Small };

    public Meter ProgressImage { get; } = new() { Size = (410, 38), Anchor = Left, Pivot = (0, 0.5f) };
    public Label LvProgressText { get; } = new("LvProgressText") { TextSize = Small, Color = "#16304c" };

    /// <summary>Shown instead of <see cref="LvProgressText"/> when the gift opens.</summary>
    public Label CollectText { get; } = new Caption("A gift for you!", Small, Green);

    /// <summary>The gift at the end of a sub-world. It lies beyond the end of the progress bar, so that it doesn't cover the missing part.</summary>
    public Panel GiftBox { get; } = new("GiftBox") { Picture = "ui/icon-gift", Size = (96, 96), Anchor = Right, Position = (34, 4) };

    /// <summary>The coins that were in the gift.</summary>
    public Node m_subworldCoin { get; } = new("SubworldCoin")
    {
        Anchor = Right, Position = (24, 12),
        Children = [
            CreateGiftLight(),
            CreateCoin((-22, 10)), CreateCoin((22, 10)), CreateCoin((0, -12)),
            new Caption($"+{Const.SUBLEVEL_REWARD}", Heading, Gold),
        ],
    };

    public Label BonusText { get; } = new("BonusText") { TextSize = Heading, Color = Gold.Dark };
    public Label ScoreText { get; } = new("ScoreText") { TextSize = Heading, Color = Blue };
    public Label NextLevelText { get; } = new("NextLevelText") { TextSize = Small };
    public Label VideoCoinsText { get; } = new Caption("", Body, Purple);
    public Button NextButton { get; } = new(Green, "Next", Title) { Name = "Next", Size = (356, 124) };
    public Button VideoButton { get; } = new() { Name = "Video", Picture = Purple.Small, Size = (230, 76) };

    /// <summary>Shown on the "Next" button if the next level counts for the tournament.</summary>
    public Panel TournamentIcon { get; } = new("Tournament") { Size = (68, 68), Anchor = Left, X = -48 };

    /// <summary>
    /// Shown on the "Next" button while this week's puzzle game has levels left. The icon is the same as on that game's button on the map.
    /// </summary>
    public Button PuzzleGameButton { get; } = new()
    {
        Name = "Tiles", Size = (68, 68), Anchor = Right, X = 48, Click = static () => Toast.Instance?.ShowMessage("This week's puzzle game waits on the map."),
    };

    private Node GiftCoins => m_subworldCoin;

    // The panels that contain BonusText and ScoreText.
    private Node BonusPanel => BonusText.Parent!.Parent!;
    private Node ScorePanel => ScoreText.Parent!.Parent!;

    /// <summary>Creates the dialog. It fills the screen, so that the player can click anywhere to skip the animations.</summary>
    public static Node Create() => Create(new());

    protected static Node Create(NewWinDialog dialog) =>
        new(nameof(NewWinDialog)) { Anchor = Fill, Touchable = true, Active = false, Children = dialog.CreateView(), Components = [dialog.settlement, dialog] };

    /// <summary>Additional nodes below the progress bar, for modes that need them.</summary>
    protected virtual Node[] ExtraContent => [];

    protected virtual Node[] CreateView()
    {
        FillButtons();
        card = new Card
        {
            Spacing = 34, Y = -50, Close = MapClick,
            Children = [
                ReplayedLevelText,
                LevelCompleteText,
                // The progress bar starts at the left edge of the card. This leaves room for the gift at the right end.
                new Node("Progress") { Size = (Card.InnerWidth, 38), Children = [ProgressImage] },
                .. ExtraContent,
                CreateGainsRow("ui/icon-coin", BonusText, ScoreText, gainText),
                friends,
                VideoButton,
                NextButton,
            ],
        };
        foreach (var part in new Node[] { LvProgressText, CollectText, GiftBox, GiftCoins }) ProgressImage.Add(part);
        card.Add(CreateShareButton());
        // Make the stars the first children of the card, so that they are drawn behind its title.
        for (var i = 0; i < stars.Length; i++) stars[i].SetParent(card, keepWorldPosition: false, index: i);
        card.Add(sparks);

        BonusPanel.AddComponent(m_bonusBackAni.Add(WordsPaidClip, ShowWordCoinsWon));
        Ani.Add(StartClip, Appear).Add(ScoreClip, ShowPoints).Add(GiftClip, OpenGift)
            .Add(FinishClip, ShowNextLevel).Add(ExitClip, Disappear);

        ContentCanvasGroup = new Node("Content") { Anchor = Fill, Children = [rays, confetti, card, otherGame], Components = [Ani, new AniEvents()] };
        RubyBalance.Anchor = TopRight;
        RubyBalance.Position = CoinBalance.CornerOffset;
        // Show the coin balance in the same place as during the level.
        m_rubyCanvasGroup = PlayScene.CreateFrame(RubyBalance);
        return [ContentCanvasGroup, m_rubyCanvasGroup, flyLayer];
    }

    private void FillButtons()
    {
        NextButton.Click = NextClick;
        NextButton.Add(TournamentIcon);
        NextButton.Add(PuzzleGameButton);
        NextButton.Add(new Row
        {
            Picture = "ui/bar", Anchor = Bottom, Y = 6, Size = (136, 42), Spacing = 6,
            Children = [new Label { Text = "Level", TextSize = Small }, NextLevelText],
        });
        VideoButton.Click = VideoButtonClick;
        VideoButton.Add(new Row { Anchor = Fill, Spacing = 10, Children = [CreateIcon("ui/video", 40), VideoCoinsText, CreateIcon("ui/icon-coin", 44)] });
    }

    private Button CreateShareButton() => new()
    {
        Name = "Share", Picture = Green.Round, Icon = "ui/share", IconSize = 38, Size = (84, 84),
        Anchor = TopLeft, Position = (16, -24), IgnoresLayout = true,
        Click = () => DialogController.Instance?.Open(new WinShareDialog(CompletedLevel)),
    };

    /// <summary>Creates the light behind the coins of the gift.</summary>
    private static Panel CreateGiftLight() => new("OpenBoxEffect")
    {
        Picture = "ui/glow", Color = "#ffe9a0", Size = (200, 200),
        Children = [new Panel { Picture = "ui/rays", Color = "#ffc94d90", Size = (190, 190), Components = [new Rotate()] }],
    };

    private static Panel CreateStar(Vec2 position, float size, float rotation) =>
        new("Star") { Picture = "ui/icon-star", Size = (size, size), Position = position, Rotation = rotation, Anchor = Top, IgnoresLayout = true };

    private static Panel CreateCoin(Vec2 position) => new() { Picture = "ui/icon-coin", Size = (52, 52), Position = position };

    private static Panel CreateIcon(Picture picture, float size) => new() { Picture = picture, Size = (size, size) };

    /// <summary>
    /// Creates two panels that show what a win has brought: a small number, such as the coins, and the points, which can have six digits.
    /// </summary>
    public static Row CreateGainsRow(Picture icon, Label smallNumber, params Node[] points) => new()
    {
        Spacing = 20, FitWidth = true, FitHeight = true,
        Children = [CreatePlate(176, "ui/panel-cream", icon, smallNumber), CreatePlate(PointsWidth, "ui/panel-blue", "ui/icon-glowing-star", points)],
    };

    private static Row CreatePlate(float width, Picture background, Picture icon, params Node[] texts) => new()
    {
        Picture = background, Size = (width, 112), Spacing = 12,
        Children = [CreateIcon(icon, 72), new Column { FitWidth = true, FitHeight = true, Spacing = -4, Children = texts }],
    };

    /// <summary>Resets all texts and positions before the animations begin.</summary>
    protected virtual void ShowInitialState()
    {
        var completedLevel = CompletedLevel;
        ContentCanvasGroup.Interactable = false;
        card.Title = Cheers[completedLevel % Cheers.Length];
        ResetNextButton(completedLevel + 1);

        ReplayedLevelText.Active = !isLastLevel;
        ReplayedLevelText.Text = $"LEVEL {completedLevel:N0}\nCOMPLETE";
        LevelCompleteText.Active = ProgressImage.Parent!.Active = GiftBox.Active = ScorePanel.Active = isLastLevel;
        LevelCompleteText.Text = $"LEVEL {completedLevel:N0} COMPLETE";
        BonusPanel.Active = wordCoins > 0;
        ScorePanel.Width = BonusPanel.Active ? PointsWidth : Card.InnerWidth;
        wordCoinsWon = wordCoins;
        if (isLastLevel) friends.StartFunc(totalPoints - gainedPoints, totalPoints);
        else friends.Active = false;
        // With the friends' ranking, the card can be as high as the screen. It then needs less spacing and a lower position, to leave room for the
        // stars.
        (card.Spacing, card.Y) = friends.Active ? (20, -84) : (34, -50);
        BonusText.SetNumber(wordCoins);
        ScoreText.SetNumber(totalPoints - gainedPoints, "N0");
        gainText.Text = $"+{gainedPoints:N0}";
        gainText.Active = gainedPoints > 0;
        ResetProgress();

        // An ad button only reports the first time that it is shown, so each win needs a new one.
        otherGame.DestroyChildrenNow();
        otherGame.Add(new PushAdButton(Data.PushAppData.WinIsDisplay(), "win"));
    }

    private void ResetNextButton(int nextLevel)
    {
        TournamentIcon.Active = PlayMode.Current.NextScene == SceneNames.Tournament;
        TournamentIcon.Picture = TournamentAppearance.Current.Icon;
        var games = AppFacade.Instance.AdditionalGameManager;
        PuzzleGameButton.Active = games is { CanJoinActivity: true, AllLevelFinished: false };
        if (SideGame.FindByPlayMode(games.PlayMode) is { } game) PuzzleGameButton.Picture = game.MapButtonPicture;
        NextLevelText.Parent!.Active = LeadsToNextLevel;
        NextLevelText.SetNumber(nextLevel, "N0");
        NextLevelText.Parent.Scale = NextButton.Scale = Vec2.Zero;
    }

    /// <summary>Shows the progress from before the win, and the closed gift.</summary>
    private void ResetProgress()
    {
        var (wonLevels, _, levelCount) = Progress;
        ProgressImage.Value = wonLevels / (float)levelCount;
        LvProgressText.Text = $"{wonLevels} / {levelCount}";
        LvProgressText.Active = true;
        CollectText.Active = false;
        GiftBox.Scale = Vec2.One;
        GiftBox.Rotation = 0;
        GiftBox.Alpha = 1;
        GiftCoins.Active = false;
    }

    // ---- the animations ----

    private Sequence Appear()
    {
        card.Scale = (0.6f, 0.6f);
        card.Alpha = rays.Alpha = 0;
        var clip = new Sequence(card)
            .Insert(0, card.FadeTo(1, 0.12f))
            .Insert(0, card.ScaleTo(1, 0.4f).Ease(Ease.BackOut))
            .Insert(0, rays.FadeTo(1, 0.5f))
            .Insert(ButtonDelay, NextButton.ScaleTo(1, 0.35f).Ease(Ease.BackOut))
            .Insert(ButtonDelay + 0.1f, () => Ani.RaiseEvent(AniEvents.ContentReady));
        for (var i = 0; i < stars.Length; i++) AddStarLanding(clip, i, FirstStarDelay + StarInterval * i);
        return clip.Append(() => confetti.Burst(90));
    }

    /// <summary>Adds the animation of a star that lands on the card. Each star plays a higher note than the one before.</summary>
    private void AddStarLanding(Sequence clip, int index, float startTime)
    {
        var star = stars[index];
        star.Alpha = 0;
        clip.Insert(startTime, () => star.Scale = (2.6f, 2.6f))
            .Insert(startTime, star.FadeTo(1, StarDuration / 2))
            .Insert(startTime, star.ScaleTo(1, StarDuration).Ease(Ease.QuadIn))
            .Insert(startTime + StarDuration, () =>
            {
                sparks.Position = star.Position;
                sparks.Burst(16);
                if (!IsSkipping) Sound.Instance?.PlaySelectLetter(2 + 2 * index);
            });
    }

    private Sequence ShowPoints() => new Sequence(ScorePanel).Append(gainText.PunchScale((0.5f, 0.5f), 0.35f, 2));

    /// <summary>Shows the number of coins for bonus words again, after the coins have flown to the coin balance.</summary>
    private Sequence ShowWordCoinsWon() => new Sequence(BonusPanel)
        .Append(() => BonusText.Text = $"+{wordCoinsWon}")
        .Append(BonusPanel.PunchScale((0.08f, 0.08f), 0.3f, swings: 2));

    /// <summary>Animates the gift: it grows and shakes, then the coins that were in it replace it.</summary>
    private Sequence OpenGift()
    {
        const float shakeDuration = 0.35f;
        return new Sequence(GiftBox)
            .Insert(0, GiftBox.ScaleTo(1.4f, 0.3f).Ease(Ease.BackOut))
            .Insert(0, GiftBox.PunchRotation(14, shakeDuration, swings: 4))
            .Insert(shakeDuration, () =>
            {
                GiftBox.Active = false;
                GiftCoins.Active = true;
                GiftCoins.Scale = (0.4f, 0.4f);
                confetti.Burst(60);
                if (!IsSkipping) Sound.Instance?.Play(Sound.Others.Getmedal, 1);
            })
            .Insert(shakeDuration, GiftCoins.ScaleTo(1, 0.25f).Ease(Ease.BackOut));
    }

    private Sequence ShowNextLevel() => new Sequence(NextButton).Append(NextLevelText.Parent!.ScaleTo(1, 0.3f).Ease(Ease.BackOut));

    /// <summary>Fades out a copy of the dialog. The dialog itself is hidden at once, because the next level has already begun.</summary>
    private Sequence Disappear()
    {
        var copy = Node.Parent!.Add(Node.Copy());
        copy.Active = true;
        copy.IgnoresPointer = true;
        return (Sequence)PopupAnimation.Hide(copy).Then(copy.Destroy);
    }
}
