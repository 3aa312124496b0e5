using static Quillet.Engine.Anchor;
using static Quillet.Engine.Theme;

namespace Quillet.Game;

/// <summary>The nodes of the win dialog and their animations.</summary>
public partial class NewWinDialog
{
    // Names of the animation clips.
    private const string StartClip = "IsStart";
    private const string ScoreClip = "IsScore";
    private const string GiftClip = "IsGift";
    private const string FinishClip = "IsFinish";
    private const string ExitClip = "IsExit";
    private const string WordsPaidClip = "winbackani";

    // Seconds for the flight of a coin from the gift, and of a coin for a bonus word.
    private const float GiftFlightDuration = 0.7f;
    private const float CoinFlightDuration = 0.5f;

    /// <summary>Seconds between the first and the last coin for bonus words.</summary>
    private const float CoinStartSpread = 0.4f;

    private const float ButtonDelay = 0.25f;

    private static readonly string[] Cheers = ["Excellent!", "Wonderful!", "Well done!", "Brilliant!", "Splendid!", "Bravo!"];

    private readonly Node flyLayer = new("Flying") { Anchor = Fill };
    private readonly Panel rays = new("Rays")
    {
        Picture = "ui/rays", Size = (1800, 1800), Y = 250, Color = "#ffffff38", Components = [new Rotate { degreesPerSecond = 4 }],
    };
    private readonly WinStars stars = new();
    private readonly Label gainText = new("Gain") { TextSize = Small, Color = Green.Dark };
    private readonly Particles confetti = new("Confetti")
    {
        Picture = "ui/confetti", Size = (460, 40), Y = 260, Lifetime = (2, 3.4f), Speed = (300, 950), Direction = (35, 145), Gravity = (0, -820),
        Drag = 0.9f, Spin = (-200, 200), Tumble = (0.5f, 2), Tints = [Coral, Gold, Blue, Green, Purple],
        ColorsOverLifetime = [Color.White, Color.White, Color.White, Color.Clear],
    };

    private readonly winFriendComp friends = new();
    private readonly Node otherGame = new("OtherGame") { Anchor = BottomLeft, Position = (96, 110) };

    private Card card = null!;
    private WinGains gains = null!;

    public Node ContentCanvasGroup { get; private set; } = null!;

    /// <summary>The parent of the coin balance, in the same place as during the level.</summary>
    public Node m_rubyCanvasGroup { get; private set; } = null!;

    public Node RubyBalance { get; } = CoinBalance.Create();
    public Animator Ani { get; } = new();
    public Animator m_bonusBackAni { get; } = new();

    /// <summary>Shown instead of <see cref="LevelCompleteText"/> when the player has replayed a level.</summary>
    public Label ReplayedLevelText { get; } = new("Description") { TextSize = Title, Color = Ink };

    /// <summary>Says that the level is complete. The text is narrower than the card, to leave room for the gift beside it.</summary>
    public Label LevelCompleteText { get; } = new("LvCompleteText")
    {
        TextSize = Heading, Color = Ink, Size = (380, 48), MinTextSize = Small,
    };

    public Meter ProgressImage { get; } = new() { Size = (410, 38), Anchor = Left, Pivot = (0, 0.5f) };
    public Label LvProgressText { get; } = new("LvProgressText") { TextSize = Small, Color = "#16304c" };

    /// <summary>Shown instead of <see cref="LvProgressText"/> when the gift opens.</summary>
    public Label CollectText { get; } = new Caption("A gift for you!", Small, Green);

    public WinGift Gift { get; } = new();

    public Label BonusText { get; } = new("BonusText") { TextSize = Heading, Color = Gold.Dark };
    public Label ScoreText { get; } = new("ScoreText") { TextSize = Heading, Color = Blue };
    public Label VideoCoinsText { get; } = new Caption("", Body, Purple);
    public WinNextButton NextButton { get; } = new();
    public Button VideoButton { get; } = new() { Name = "Video", Picture = Purple.Small, Size = (230, 76) };

    /// <summary>Creates the dialog. It fills the screen, so that the player can click anywhere to skip the animations.</summary>
    public static Node Create() => Create(new());

    protected static Node Create(NewWinDialog dialog) =>
        new(nameof(NewWinDialog))
        {
            Anchor = Fill, Touchable = true, Active = false, Children = dialog.CreateView(), Components = [dialog.settlement, dialog],
        };

    /// <summary>Additional nodes below the progress bar, for modes that need them.</summary>
    protected virtual Node[] ExtraContent => [];

    protected virtual Node[] CreateView()
    {
        NextButton.Click = NextClick;
        VideoButton.Click = VideoButtonClick;
        VideoButton.Add(new Row
        {
            Anchor = Fill, Spacing = 10, Children = [CreateIcon("ui/video", 40), VideoCoinsText, CreateIcon("ui/icon-coin", 44)],
        });
        gains = new WinGains("ui/icon-coin", BonusText, ScoreText, gainText);
        card = new Card
        {
            Spacing = 34, Y = -50, Close = MapClick,
            Children = [
                ReplayedLevelText,
                LevelCompleteText,
                // The progress bar starts at the left edge of the card. This leaves room for the gift at the right end.
                new Node("Progress") { Size = (Card.InnerWidth, 38), Children = [ProgressImage] },
                .. ExtraContent,
                gains,
                friends,
                VideoButton,
                NextButton,
            ],
        };
        ProgressImage.Add(LvProgressText);
        ProgressImage.Add(CollectText);
        Gift.AddTo(ProgressImage);
        card.Add(CreateShareButton());
        stars.AddTo(card);

        gains.NumberPanel.AddComponent(m_bonusBackAni.Add(WordsPaidClip, ShowWordCoinsWon));
        Ani.Add(StartClip, Appear).Add(ScoreClip, ShowPoints).Add(GiftClip, OpenGift)
            .Add(FinishClip, NextButton.ShowLevel).Add(ExitClip, Disappear);

        ContentCanvasGroup = new Node("Content")
        {
            Anchor = Fill, Children = [rays, confetti, card, otherGame], Components = [Ani, new AniEvents()],
        };
        RubyBalance.Anchor = TopRight;
        RubyBalance.Position = CoinBalance.CornerOffset;
        // Show the coin balance in the same place as during the level.
        m_rubyCanvasGroup = PlayScene.CreateFrame(RubyBalance);
        return [ContentCanvasGroup, m_rubyCanvasGroup, flyLayer];
    }

    private Button CreateShareButton() => new()
    {
        Name = "Share", Picture = Green.Round, Icon = "ui/share", IconSize = 38, Size = (84, 84),
        Anchor = TopLeft, Position = (16, -24), IgnoresLayout = true,
        Click = () => DialogController.Instance?.Open(new WinShareDialog(CompletedLevel)),
    };

    private static Panel CreateIcon(Picture picture, float size) => new() { Picture = picture, Size = (size, size) };

    /// <summary>Resets all texts and positions before the animations begin.</summary>
    protected virtual void ShowInitialState()
    {
        var completedLevel = CompletedLevel;
        ContentCanvasGroup.Interactable = false;
        card.Title = Cheers[completedLevel % Cheers.Length];
        NextButton.Reset(completedLevel + 1, LeadsToNextLevel);

        ReplayedLevelText.Active = !isLastLevel;
        ReplayedLevelText.Text = $"LEVEL {completedLevel:N0}\nCOMPLETE";
        LevelCompleteText.Active = isLastLevel;
        ProgressImage.Parent!.Active = isLastLevel;
        gains.PointsPanel.Active = isLastLevel;
        LevelCompleteText.Text = $"LEVEL {completedLevel:N0} COMPLETE";
        gains.SetNumberVisible(wordCoins.Pending > 0);
        if (isLastLevel) friends.StartFunc(totalPoints - gainedPoints, totalPoints);
        else friends.Active = false;
        // With the friends' ranking, the card can be as high as the screen. It then needs less spacing and a lower position, to leave room for the
        // stars.
        card.Spacing = friends.Active ? 20 : 34;
        card.Y = friends.Active ? -84 : -50;
        BonusText.SetNumber(wordCoins.Pending);
        ScoreText.SetNumber(totalPoints - gainedPoints, "N0");
        gainText.Text = $"+{gainedPoints:N0}";
        gainText.Active = gainedPoints > 0;
        ResetProgress();

        // An ad button only reports the first time that it is shown, so each win needs a new one.
        otherGame.DestroyChildrenNow();
        otherGame.Add(new PushAdButton(Data.PushAppData.WinIsDisplay(), "win"));
    }

    /// <summary>Shows the progress from before the win, and the closed gift.</summary>
    private void ResetProgress()
    {
        var (wonLevels, _, levelCount) = Progress;
        ProgressImage.Value = wonLevels / (float)levelCount;
        LvProgressText.Text = $"{wonLevels} / {levelCount}";
        LvProgressText.Active = true;
        CollectText.Active = false;
        Gift.Reset(isVisible: isLastLevel);
    }

    // ---- the animations ----

    private Sequence Appear()
    {
        card.Scale = (0.6f, 0.6f);
        card.Alpha = 0;
        rays.Alpha = 0;
        var clip = new Sequence(card)
            .Insert(0, card.FadeTo(1, 0.12f))
            .Insert(0, card.ScaleTo(1, 0.4f).Ease(Ease.BackOut))
            .Insert(0, rays.FadeTo(1, 0.5f))
            .Insert(ButtonDelay, NextButton.ScaleTo(1, 0.35f).Ease(Ease.BackOut))
            .Insert(ButtonDelay + 0.1f, () => Ani.RaiseEvent(AniEvents.ContentReady));
        stars.AddLandings(clip, isMuted: () => IsSkipping);
        return clip.Append(() => confetti.Burst(90));
    }

    private Sequence OpenGift() => Gift.Open(() =>
    {
        confetti.Burst(60);
        if (!IsSkipping) Sound.Instance?.Play(Sound.Others.Getmedal, 1);
    });

    private Sequence ShowPoints() => new Sequence(gains.PointsPanel).Append(gainText.PunchScale((0.5f, 0.5f), 0.35f, 2));

    /// <summary>Shows the number of coins for bonus words again, after the coins have flown to the coin balance.</summary>
    private Sequence ShowWordCoinsWon() => new Sequence(gains.NumberPanel)
        .Append(() => BonusText.Text = $"+{wordCoins.Won}")
        .Append(gains.NumberPanel.PunchScale((0.08f, 0.08f), 0.3f, swings: 2));

    /// <summary>Fades out a copy of the dialog. The dialog itself is hidden at once, because the next level has already begun.</summary>
    private Sequence Disappear()
    {
        var copy = Node.Parent!.Add(Node.Copy());
        copy.Active = true;
        copy.IgnoresPointer = true;
        return (Sequence)PopupAnimation.Hide(copy).Then(copy.Destroy);
    }
}
