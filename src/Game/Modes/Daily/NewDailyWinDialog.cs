using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The small party after the day's puzzle: its stars, flowers and points, and a gift whose coins are the player's already. It leads
/// to the calendar.
/// </summary>
public sealed class NewDailyWinDialog : Component
{
    private const float FirstStar = 0.45f, NextStar = 0.35f, CountTime = 0.8f;

    private readonly Card card = new("Wonderful!", Theme.Purple);
    private readonly Panel[] stars = [Star((-140, 74), 126, 12), Star((0, 108), 168, 0), Star((140, 74), 126, -12)];
    private readonly Label LvCompleteText = new("Date") { TextSize = Theme.Heading, Color = Theme.Ink };
    private readonly Label flowers = new("Flowers") { TextSize = Theme.Heading, Color = Theme.Coral.Dark };
    private readonly Label ScoreText = new("Points") { TextSize = Theme.Heading, Color = Theme.Blue };
    private readonly Label gift = new Caption("", Theme.Heading, Theme.Gold);
    private readonly Panel GiftBoxTrans = new("Gift") { Picture = "ui/icon-gift", Size = (96, 96) };
    private readonly Button NextButton = new(Theme.Green, "Next", Theme.Title) { Name = "Next", Size = (356, 124) };
    private readonly Petals petals = new() { Y = 260 };
    private readonly winFriendComp friends = new();
    private bool leaving;

    private static DailyGame Game => (DailyGame)LevelMaster.instance.gamePtr;

    public static Node Create()
    {
        var dialog = new NewDailyWinDialog();
        return new Node(nameof(NewDailyWinDialog)) { Anchor = Fill, Touchable = true, Active = false, Children = dialog.View(), Components = [dialog] };
    }

    /// <summary>The puzzle is won, and all of it stored.</summary>
    public void Init()
    {
        if (Game.Result is not { } result) return;
        leaving = false;
        LvCompleteText.Text = DailyGame.FormatDate(result.Day);
        flowers.Text = $"x{result.Flowers}";
        gift.Text = $"+{DailyPuzzle.WinCoins + result.WordCoins}";
        ScoreText.SetNumber(result.PointsBefore, "N0");
        PopupAnimation.AddTo(card).Play("show");
        for (var i = 0; i < stars.Length; i++) Light(stars[i], i < result.Stars, FirstStar + NextStar * i);
        ScoreText.TweenValue(result.PointsBefore, result.Points, CountTime, value => ScoreText.SetNumber((int)MathF.Round(value), "N0"))
            .Delay(FirstStar + NextStar * 3);
        After(FirstStar + NextStar * 3 + CountTime, static () => HolidayQuestNotice.instance?.ShowTaskItem(null));
        friends.StartFunc(result.PointsBefore, result.Points);
        After(FirstStar + NextStar * 3, () => friends.StartOverAnimation());
        After(0.3f, () => petals.Burst(30 + 30 * result.Stars));
        Sound.instance?.Play(Sound.Others.PanelShow, 1);
        AppFacade.Instance.PushNotificationManager.OrNull()?.CompleteDailyChallenge();
    }

    /// <summary>Once, however often it is pressed.</summary>
    public void NextClick()
    {
        if (leaving) return;
        leaving = true;
        card.Interactable = false;
        Sound.instance?.PlayButton(Sound.Button.Default);
        EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
        if (Game.Coins is { } coins) coins.Fly(GiftBoxTrans, Leave);
        else Leave();
    }

    protected override void OnEnable() => AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.high, OnBackPressed);
    protected override void OnDisable() => AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.high, OnBackPressed);

    private bool OnBackPressed()
    {
        if (StaticUI.Instance.IsSettingShowing()) return false;
        NextClick();
        return true;
    }

    private static void Leave() => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);

    private Node[] View()
    {
        NextButton.Click = NextClick;
        card.Y = -50;
        Node[] parts =
        [
            LvCompleteText,
            NewWinDialog.CreateGainsRow("ui/icon-flower", flowers, ScoreText),
            new Row
            {
                Picture = "ui/panel-cream", Size = (Card.InnerWidth, 124), Spacing = 18,
                Children = [GiftBoxTrans, gift, new Panel { Picture = "ui/icon-coin", Size = (64, 64) }],
            },
            friends, NextButton,
        ];
        foreach (var part in parts) card.Add(part);
        // Behind the ribbon
        for (var i = 0; i < stars.Length; i++) stars[i].SetParent(card, keepPlace: false, i);
        return
        [
            new Panel("Rays") { Picture = "ui/rays", Size = (1800, 1800), Y = 250, Color = "#ffffff38", Components = [new Rotate { degreesPerSecond = 4 }] },
            petals, card,
        ];
    }

    private static void Light(Panel star, bool lit, float delay)
    {
        (star.Color, star.Scale) = (lit ? Color.White : "#5b4d8a", lit ? (0, 0) : Vec2.One * 0.85f);
        if (!lit) return;
        star.ScaleTo(1, 0.4f).Ease(Ease.BackOut).Delay(delay).OnStart(static () => Sound.instance?.Play(Sound.Others.Getmedal, 1));
    }

    private static Panel Star(Vec2 place, float size, float turn) =>
        new("Star") { Picture = "ui/icon-star", Size = (size, size), Position = place, Rotation = turn, Anchor = Top, OutOfLayout = true };
}
