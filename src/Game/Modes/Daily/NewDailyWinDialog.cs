/*
 * Builds the view shown after a won daily puzzle and runs its timed sequence of stars, petals and
 * counting points. Create wraps one dialog component in an inactive node. Init then reads the
 * game's result, fills the labels and schedules the animations, so the result must exist before
 * Init is called. The Next button and the back key both go through OnNextClick, which lets waiting
 * coins fly first and then loads the map scene.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The win dialog of the daily puzzle. It shows the stars, flowers, points and coins that the player has won, and then leads to the calendar. The player
/// already owns these rewards.
/// </summary>
public sealed class NewDailyWinDialog : Component
{
    /// <summary>
    /// In seconds. Earned stars start at 0.45, 0.8 and 1.15; the points start counting at 1.5 and
    /// stop at 2.3.
    /// </summary>
    private const float FirstStarDelay = 0.45f, StarInterval = 0.35f, CountDuration = 0.8f;

    private readonly Card card = new("Wonderful!", Theme.Purple);
    /// <summary>
    /// Ordered left, middle, right, which is also the order in which they light up: a result with
    /// two stars lights the left and the middle one.
    /// </summary>
    private readonly Panel[] stars =
    [
        CreateStar((-140, 74), size: 126, rotation: 12), CreateStar((0, 108), size: 168, rotation: 0), CreateStar((140, 74), size: 126, rotation: -12),
    ];
    private readonly Label dateLabel = new("Date") { TextSize = Theme.Heading, Color = Theme.Ink };
    private readonly Label flowersLabel = new("Flowers") { TextSize = Theme.Heading, Color = Theme.Coral.Dark };
    private readonly Label pointsLabel = new("Points") { TextSize = Theme.Heading, Color = Theme.Blue };
    private readonly Label coinsLabel = new Caption("", Theme.Heading, Theme.Gold);
    private readonly Panel giftIcon = new("Gift") { Picture = "ui/icon-gift", Size = (96, 96) };
    private readonly Petals petals = new() { Y = 260 };
    private readonly winFriendComp friends = new();
    /// <summary>
    /// Set by the first click or back press and cleared by Init, so that the coins and the scene
    /// change start only once.
    /// </summary>
    private bool isLeaving;

    private static KeyEventManager? Keys => AppFacade.Instance.GetKeyEventManager;
    /// <summary>
    /// The cast requires that the current game is a daily puzzle; a game of another type throws an
    /// InvalidCastException.
    /// </summary>
    private static DailyGame Game => (DailyGame)LevelMaster.Instance.gamePtr;

    public static Node Create()
    {
        var dialog = new NewDailyWinDialog();
        return new Node(nameof(NewDailyWinDialog))
        {
            Anchor = Fill, Touchable = true, Active = false, Children = dialog.CreateView(), Components = [dialog],
        };
    }

    private Node[] CreateView()
    {
        card.Y = -50;
        card.Add(dateLabel);
        card.Add(new WinGains("ui/icon-flower", flowersLabel, pointsLabel));
        card.Add(CreateCoinsRow());
        card.Add(friends);
        card.Add(new Button(Theme.Green, "Next", Theme.Title) { Name = "Next", Size = (356, 124), Click = OnNextClick });
        // The stars are drawn behind the card's ribbon.
        for (var i = 0; i < stars.Length; i++) stars[i].SetParent(card, keepWorldPosition: false, i);
        // Earlier children are drawn further back, so the rays and petals lie behind the card.
        return [CreateRays(), petals, card];
    }

    private Row CreateCoinsRow() => new()
    {
        Picture = "ui/panel-cream", Size = (Card.InnerWidth, 124), Spacing = 18,
        Children = [giftIcon, coinsLabel, new Panel { Picture = "ui/icon-coin", Size = (64, 64) }],
    };

    private static Panel CreateRays() => new("Rays")
    {
        Picture = "ui/rays", Size = (1800, 1800), Y = 250, Color = "#ffffff38", Components = [new Rotate { degreesPerSecond = 4 }],
    };

    private static Panel CreateStar(Vec2 position, float size, float rotation) =>
        new("Star") { Picture = "ui/icon-star", Size = (size, size), Position = position, Rotation = rotation, Anchor = Top, IgnoresLayout = true };

    // ---- the result ----

    /// <summary>Shows the result when the puzzle is won.</summary>
    public void Init()
    {
        // Without a result nothing is changed, animated or reported.
        if (Game.Result is not { } result) return;
        isLeaving = false;
        ShowTexts(result);
        PopupAnimation.AddTo(card).Play("show");
        for (var i = 0; i < stars.Length; i++) AnimateStar(stars[i], i < result.Stars, FirstStarDelay + StarInterval * i);
        AnimatePoints(result.PointsBefore, result.Points);
        // The burst grows with the stars: 30 petals for none, 120 for three.
        After(0.3f, () => petals.Burst(30 + 30 * result.Stars));
        Sound.Instance?.Play(Sound.Others.PanelShow, 1);
        AppFacade.Instance.PushNotificationManager.OrNull()?.CompleteDailyChallenge();
    }

    private void ShowTexts(DailyResult result)
    {
        dateLabel.Text = DailyGame.FormatDate(result.Day);
        flowersLabel.Text = $"x{result.Flowers}";
        coinsLabel.Text = $"+{DailyPuzzle.WinCoins + result.WordCoins}";
        // Starts at the old total, because AnimatePoints counts up from there later.
        pointsLabel.SetNumber(result.PointsBefore, "N0");
    }

    /// <summary>Shows a dark star if it wasn't earned. An earned star appears after a delay.</summary>
    private static void AnimateStar(Panel star, bool isEarned, float delay)
    {
        star.Color = isEarned ? Color.White : "#5b4d8a";
        // An earned star starts at size zero and so stays invisible until its delayed tween grows
        // it. The sound is tied to the tween's start to match that moment.
        star.Scale = isEarned ? (0, 0) : Vec2.One * 0.85f;
        if (!isEarned) return;
        star.ScaleTo(1, 0.4f).Ease(Ease.BackOut).Delay(delay).OnStart(static () => Sound.Instance?.Play(Sound.Others.Getmedal, 1));
    }

    /// <summary>After the stars have appeared, counts up the player's points, and shows which friends the player has overtaken.</summary>
    private void AnimatePoints(int before, int after)
    {
        // Waits for three intervals however many stars were earned, so the points start at the
        // same time for each result.
        const float delay = FirstStarDelay + StarInterval * 3;
        pointsLabel.TweenValue(before, after, CountDuration, value => pointsLabel.SetNumber((int)MathF.Round(value), "N0")).Delay(delay);
        After(delay + CountDuration, static () => HolidayQuestNotice.Instance?.ShowTaskItem());
        // The friends list gets both totals at once, but its animation starts together with the
        // counting.
        friends.StartFunc(before, after);
        After(delay, () => friends.StartOverAnimation());
    }

    // ---- leaving ----

    /// <summary>Leaves the puzzle when the animation of the coins has ended. Further clicks are ignored.</summary>
    public void OnNextClick()
    {
        if (isLeaving) return;
        isLeaving = true;
        // Disabling the card doesn't stop the back key, which calls OnNextClick directly;
        // isLeaving covers that path.
        card.Interactable = false;
        Sound.Instance?.PlayButton(Sound.Button.Default);
        EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
        // Leave is passed as the callback, since loading the map at once would cut the flight
        // short.
        if (Game.CoinFlight is { } coins) coins.Fly(giftIcon, Leave);
        else Leave();
    }

    protected override void OnEnable() => Keys?.AddBackPressListener(KeyEventManager.Priority.High, OnBackPressed);
    protected override void OnDisable() => Keys?.RemoveBackPressListener(KeyEventManager.Priority.High, OnBackPressed);

    /// <summary>
    /// While the settings are showing, the press is left to others. Otherwise it returns true, even
    /// if the dialog is already leaving and the click has no effect.
    /// </summary>
    private bool OnBackPressed()
    {
        if (StaticUI.Instance.IsSettingShowing()) return false;
        OnNextClick();
        return true;
    }

    private static void Leave() => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
}
