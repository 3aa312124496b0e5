using static Quillet.Engine.Anchor;
using static Quillet.Engine.Theme;

namespace Quillet.Game;

/// <summary>What the party looks like.</summary>
public partial class NewWinDialog
{
    // Its animations
    private const string StartParameter = "IsStart", ScoreParameter = "IsScore", GiftParameter = "IsGift", FinishParameter = "IsFinish";
    private const string ExitParameter = "IsExit", WordsPaid = "winbackani";

    // How long coins fly, and within what time those for bonus words leave.
    private const float GiftFlight = 0.7f, m_coinDuration = 0.5f, m_totalTime = 0.4f;
    private const float FirstStar = 0.2f, NextStar = 0.12f, StarTime = 0.2f, ButtonComes = 0.25f;
    private const float PointsWidth = 274;

    private static readonly string[] Cheers = ["Excellent!", "Wonderful!", "Well done!", "Brilliant!", "Splendid!", "Bravo!"];

    private readonly Node flying = new("Flying") { Anchor = Fill };
    private readonly Panel rays = new("Rays")
    {
        Picture = "ui/rays", Size = (1800, 1800), Y = 250, Color = "#ffffff38", Components = [new Rotate { degreesPerSecond = 4 }],
    };
    private readonly Panel[] stars = [Star((-134, 84), 122, 12), Star((134, 84), 122, -12), Star((0, 118), 168, 0)];
    private readonly Label gain = new("Gain") { TextSize = Small, Color = Green.Dark };
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Tints = ["#fff3b0", "#ffd76b", Color.White], Lifetime = (0.35f, 0.7f), Speed = (160, 460), Drag = 3,
        PieceSize = (16, 44), SizesOverLifetime = [1, 0], Anchor = Top, OutOfLayout = true, InWorld = true,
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
    private int wordCoinsWon;

    public Node ContentCanvasGroup { get; private set; } = null!;
    /// <summary>Shows the coins' count.</summary>
    public Node m_rubyCanvasGroup { get; private set; } = null!;
    public Node RubyBalance { get; } = CoinBalance.Create();
    public Animator Ani { get; } = new();
    public Animator m_bonusBackAni { get; } = new();

    /// <summary>For levels that were won before.</summary>
    public Label m_bigWinDescription { get; } = new("Description") { TextSize = Title, Color = Ink };
    /// <summary>The gift below reaches up beside it.</summary>
    public Label LvCompleteText { get; } = new("LvCompleteText") { TextSize = Heading, Color = Ink, Size = (380, 48), MinTextSize = Small };
    public Meter ProgressImage { get; } = new() { Size = (410, 38), Anchor = Left, Pivot = (0, 0.5f) };
    public Label LvProgressText { get; } = new("LvProgressText") { TextSize = Small, Color = "#16304c" };
    /// <summary>In its place when there is a gift.</summary>
    public Label CollectText { get; } = new Caption("A gift for you!", Small, Green);
    /// <summary>Stands past the bar's end, so that one sees what is missing.</summary>
    public Panel GiftBoxObject { get; } = new("GiftBox") { Picture = "ui/icon-gift", Size = (96, 96), Anchor = Right, Position = (34, 4) };
    /// <summary>What was in it.</summary>
    public Node m_subworldCoin { get; } = new("SubworldCoin")
    {
        Anchor = Right, Position = (24, 12),
        Children = [
            new Node("Light"),
            Coin((-22, 10)), Coin((22, 10)), Coin((0, -12)),
            new Caption($"+{Const.SUBLEVEL_REWARD}", Heading, Gold),
        ],
    };
    public Label BonusText { get; } = new("BonusText") { TextSize = Heading, Color = Gold.Dark };
    public Label ScoreText { get; } = new("ScoreText") { TextSize = Heading, Color = Blue };
    public Label NextLevelText { get; } = new("NextLevelText") { TextSize = Small };
    public Label VideoCoinsText { get; } = new Caption("", Body, Purple);
    public Button NextButton { get; } = new(Green, "Next", Title) { Name = "Next", Size = (356, 124) };
    public Button VideoButton { get; } = new() { Name = "Video", Picture = Purple.Small, Size = (230, 76) };
    /// <summary>The next level counts for the tournament.</summary>
    public Panel ToumamentObject { get; } = new("Tournament") { Size = (68, 68), Anchor = Left, X = -48 };
    /// <summary>The week's puzzle game waits. It has the sign that its door has on the map.</summary>
    public Button TileObject { get; } = new()
    {
        Name = "Tiles", Size = (68, 68), Anchor = Right, X = 48, Click = static () => Toast.instance?.ShowMessage("This week's puzzle game waits on the map."),
    };

    /// <summary>Shines behind the gift's coins.</summary>
    public Func<Node> m_OpenBoxEffect { get; init; } = static () => new Panel("OpenBoxEffect")
    {
        Picture = "ui/glow", Color = "#ffe9a0", Size = (200, 200),
        Children = [new Panel { Picture = "ui/rays", Color = "#ffc94d90", Size = (190, 190), Components = [new Rotate()] }],
    };
    private Node m_openBoxEffectParent => m_subworldCoin.Children[0];

    /// <summary>Made for the first gift, and hidden each time it is asked for.</summary>
    public Node CloneOpenBoxEffect
    {
        get
        {
            field ??= m_openBoxEffectParent.Add(m_OpenBoxEffect());
            field.Active = false;
            return field;
        }
    }

    /// <summary>It fills the screen, so that a tap anywhere reaches it.</summary>
    public static Node Create() => Create(new());

    protected static Node Create(NewWinDialog dialog) =>
        new(nameof(NewWinDialog)) { Anchor = Fill, Touchable = true, Active = false, Children = dialog.CreateView(), Components = [dialog.settlement, dialog] };

    /// <summary>What a mode shows besides, below the progress.</summary>
    protected virtual Node[] ExtraContent => [];

    protected virtual Node[] CreateView()
    {
        NextButton.Click = NextClick;
        NextButton.Add(ToumamentObject);
        NextButton.Add(TileObject);
        NextButton.Add(new Row
        {
            Picture = "ui/bar", Anchor = Bottom, Y = 6, Size = (136, 42), Spacing = 6,
            Children = [new Label { Text = "Level", TextSize = Small }, NextLevelText],
        });
        VideoButton.Click = VideoButtonClick;
        VideoButton.Add(new Row { Anchor = Fill, Spacing = 10, Children = [Icon("ui/video", 40), VideoCoinsText, Icon("ui/icon-coin", 44)] });

        card = new Card
        {
            Spacing = 34, Y = -50, Close = MapClick,
            Children = [
                m_bigWinDescription,
                LvCompleteText,
                // It begins where the plates below do, so that the gift past its end stays inside the card's frame.
                new Node("Progress") { Size = (Card.InnerWidth, 38), Children = [ProgressImage] },
                .. ExtraContent,
                CreateGainsRow("ui/icon-coin", BonusText, ScoreText, gain),
                friends,
                VideoButton,
                NextButton,
            ],
        };
        foreach (var part in new Node[] { LvProgressText, CollectText, GiftBoxObject, m_subworldCoin }) ProgressImage.Add(part);
        card.Add(new Button
        {
            Name = "Share", Picture = Green.Round, Icon = "ui/share", IconSize = 38, Size = (84, 84),
            Anchor = TopLeft, Position = (16, -24), OutOfLayout = true,
            Click = () => DialogController.instance?.Open(new WinShareDialog(CompletedLevel)),
        });
        // Behind the ribbon
        for (var i = 0; i < stars.Length; i++) stars[i].SetParent(card, keepPlace: false, i);
        card.Add(sparks);

        BonusPanel.AddComponent(m_bonusBackAni.Add(WordsPaid, () => new Sequence(BonusPanel)
            .Append(() => BonusText.Text = $"+{wordCoinsWon}")
            .Append(BonusPanel.PunchScale((0.08f, 0.08f), 0.3f, 2))));
        Ani.Add(StartParameter, Arrive).Add(ScoreParameter, ShowPoints).Add(GiftParameter, OpenGift)
            .Add(FinishParameter, ShowNext).Add(ExitParameter, Wave);

        ContentCanvasGroup = new Node("Content") { Anchor = Fill, Children = [rays, confetti, card, otherGame], Components = [Ani, new AniEvents()] };
        (RubyBalance.Anchor, RubyBalance.Position) = (TopRight, (-118, -66));
        // Where the player's balance is in play
        m_rubyCanvasGroup = PlayScene.CreateFrame(RubyBalance);
        return [ContentCanvasGroup, m_rubyCanvasGroup, flying];
    }

    private Node BonusPanel => BonusText.Parent!.Parent!;
    private Node ScorePanel => ScoreText.Parent!.Parent!;

    private static Panel Star(Vec2 place, float size, float turn) =>
        new("Star") { Picture = "ui/icon-star", Size = (size, size), Position = place, Rotation = turn, Anchor = Top, OutOfLayout = true };

    private static Panel Coin(Vec2 place) => new() { Picture = "ui/icon-coin", Size = (52, 52), Position = place };

    private static Panel Icon(Picture picture, float size) => new() { Picture = picture, Size = (size, size) };

    /// <summary>What a win has brought: a few of something, and beside them the points, which have six digits after a year.</summary>
    public static Row CreateGainsRow(Picture icon, Label few, params Node[] points) => new()
    {
        Spacing = 20, FitWidth = true, FitHeight = true,
        Children = [Plate(176, "ui/panel-cream", icon, few), Plate(PointsWidth, "ui/panel-blue", "ui/icon-glowing-star", points)],
    };

    private static Row Plate(float width, Picture plate, Picture icon, params Node[] texts) => new()
    {
        Picture = plate, Size = (width, 112), Spacing = 12,
        Children = [Icon(icon, 72), new Column { FitWidth = true, FitHeight = true, Spacing = -4, Children = texts }],
    };

    /// <summary>Everything as it stands before the party.</summary>
    protected virtual void ShowInitialState()
    {
        var (completed, (before, _, count)) = (CompletedLevel, Progress);
        ContentCanvasGroup.Interactable = false;
        card.Title = Cheers[completed % Cheers.Length];
        (ToumamentObject.Active, ToumamentObject.Picture) = (PlayMode.Current.NextScene == SceneNames.Tournament, TournamentAppearance.Current.Icon);
        var games = AppFacade.Instance.AdditionalGameManager;
        TileObject.Active = games is { CanJoinActivity: true, AllLevelFinished: false };
        if (SideGame.FindByPlayMode(games.PlayMode) is { } game) TileObject.Picture = game.MapButtonPicture;

        m_bigWinDescription.Active = !isLastLevel;
        m_bigWinDescription.Text = $"LEVEL {completed:N0}\nCOMPLETE";
        LvCompleteText.Active = ProgressImage.Parent!.Active = GiftBoxObject.Active = ScorePanel.Active = isLastLevel;
        LvCompleteText.Text = $"LEVEL {completed:N0} COMPLETE";
        BonusPanel.Active = wordCoins > 0;
        ScorePanel.Width = BonusPanel.Active ? PointsWidth : Card.InnerWidth;
        wordCoinsWon = wordCoins;
        if (isLastLevel) friends.StartFunc(total - gained, total);
        else friends.Active = false;
        // With friends, a tournament and a video it is as high as the screen, and its stars need room above.
        (card.Spacing, card.Y) = friends.Active ? (20, -84) : (34, -50);
        BonusText.SetNumber(wordCoins);
        ScoreText.SetNumber(total - gained, "N0");
        (gain.Text, gain.Active) = ($"+{gained:N0}", gained > 0);

        LvProgressText.Text = $"{before} / {count}";
        ProgressImage.Value = before / (float)count;
        (LvProgressText.Active, CollectText.Active, NextLevelText.Parent!.Active) = (true, false, GoesOn);
        (GiftBoxObject.Scale, GiftBoxObject.Rotation, GiftBoxObject.Alpha, m_subworldCoin.Active) = (Vec2.One, 0, 1, false);
        NextLevelText.SetNumber(completed + 1, "N0");
        NextLevelText.Parent.Scale = NextButton.Scale = Vec2.Zero;
        // A new one for each win: it comes, and is counted, once.
        otherGame.DestroyChildrenNow();
        otherGame.Add(new PushAdButton(Data.PushAppData.WinIsDisplay(), "win"));
    }

    // ---- the animations ----

    private Sequence Arrive()
    {
        (card.Scale, card.Alpha, rays.Alpha) = ((0.6f, 0.6f), 0, 0);
        var clip = new Sequence(card)
            .Insert(0, card.FadeTo(1, 0.12f))
            .Insert(0, card.ScaleTo(1, 0.4f).Ease(Ease.BackOut))
            .Insert(0, rays.FadeTo(1, 0.5f))
            .Insert(ButtonComes, NextButton.ScaleTo(1, 0.35f).Ease(Ease.BackOut))
            .Insert(ButtonComes + 0.1f, () => Ani.RaiseEvent(AniEvents.ContentReady));
        for (var i = 0; i < stars.Length; i++) Land(clip, stars[i], FirstStar + NextStar * i, i);
        return clip.Append(() => confetti.Burst(90));
    }

    /// <summary>A star comes flying towards the card; each one rings higher than the one before.</summary>
    private void Land(Sequence clip, Node star, float at, int number)
    {
        star.Alpha = 0;
        clip.Insert(at, () => (star.Scale, star.Alpha) = ((2.6f, 2.6f), 0))
            .Insert(at, star.FadeTo(1, StarTime / 2))
            .Insert(at, star.ScaleTo(1, StarTime).Ease(Ease.QuadIn))
            .Insert(at + StarTime, () =>
            {
                sparks.Position = star.Position;
                sparks.Burst(16);
                if (!IsSkipping) Sound.instance?.PlaySelectLetter(2 + 2 * number);
            });
    }

    private Sequence ShowPoints() => new Sequence(ScorePanel).Append(gain.PunchScale((0.5f, 0.5f), 0.35f, 2));

    private Sequence OpenGift()
    {
        var (gift, coins) = (GiftBoxObject, m_subworldCoin);
        return new Sequence(gift)
            .Insert(0, gift.ScaleTo(1.4f, 0.3f).Ease(Ease.BackOut))
            .Insert(0, gift.PunchRotation(14, 0.35f, 4))
            .Insert(0.35f, () =>
            {
                (gift.Active, coins.Active, coins.Scale, CloneOpenBoxEffect.Active) = (false, true, (0.4f, 0.4f), true);
                confetti.Burst(60);
                if (!IsSkipping) Sound.instance?.Play(Sound.Others.Getmedal, 1);
            })
            .Insert(0.35f, coins.ScaleTo(1, 0.25f).Ease(Ease.BackOut));
    }

    private Sequence ShowNext() => new Sequence(NextButton).Append(NextLevelText.Parent!.ScaleTo(1, 0.3f).Ease(Ease.BackOut));

    /// <summary>A copy of it all fades away over the next level, which has begun already.</summary>
    private Sequence Wave()
    {
        var last = Node.Parent!.Add(Node.Copy());
        (last.Active, last.TouchThrough) = (true, true);
        return (Sequence)PopupAnimation.Hide(last).Then(last.Destroy);
    }
}
