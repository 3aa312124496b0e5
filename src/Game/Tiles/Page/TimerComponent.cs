using static Quillet.Engine.Anchor;

namespace Quillet.Game.Tiles;

/// <summary>Displays the time left in the memory game, the number of turned tiles, and the rewards that the player can still get.</summary>
public sealed class TimerComponent : Node
{
    /// <summary>The distance of the clock from the middle of the display. The number of turned tiles is as far away on the other side.</summary>
    private const float SideDistance = 264;

    private const float CardSpacing = 118;
    private const float PairHighlightDuration = 1;

    private readonly Label timeText = new("Seconds") { TextSize = 36, X = 24, Size = (92, 50), MinTextSize = 20 };
    private readonly Label turnCountText = new("Turns") { TextSize = 36, X = 28, Size = (80, 50), MinTextSize = 20 };
    private readonly FreezeSign freezeSign = new() { Position = (-SideDistance, -56) };
    private readonly Node cardRoot = new("Rewards");
    private readonly List<RewardCard> cards = [];
    private int shownSecond = -1;
    private float freezeTimeLeft;

    public TimerComponent() : base("Timer")
    {
        var clock = new Panel("Clock")
        {
            Picture = "ui/bar", Size = (152, 60), X = -SideDistance,
            Children = [timeText, new Panel { Picture = "ui/icon-stopwatch", Size = (64, 64), Anchor = Left, X = 26 }],
        };
        var turnedTiles = new Panel("TurnedTiles")
        {
            Picture = "ui/bar", Size = (152, 60), X = SideDistance,
            Children = [turnCountText, CreateTile("tiles/back", -56, 14), CreateTile("tiles/12", -36, -10)],
        };
        Add(new ScaledWidgets(clock, freezeSign, cardRoot, turnedTiles));

        static Panel CreateTile(Picture picture, float x, float rotation) =>
            new() { Picture = picture, Size = (42, 44), Position = (x, 1), Rotation = rotation };
    }

    /// <summary>Whether a helper has stopped the clock for some seconds.</summary>
    public bool IsFrozen => freezeTimeLeft > 0;

    /// <param name="paidCount">How many of the rewards the player already received in earlier attempts.</param>
    public void Init(MemoryClock clock, IReadOnlyList<Prize> prizes, int paidCount)
    {
        cardRoot.DestroyChildrenNow();
        cards.Clear();
        for (var stage = 0; stage < prizes.Count; stage++)
        {
            var lostAt = clock.GetMinTimeLeft(stage);
            var fullAt = clock.GetMinTimeLeft(stage + 1);
            var card = new RewardCard(prizes[stage], lostAt, fullAt, isPaid: stage < paidCount);
            card.X = CenteredRow.GetX(stage, prizes.Count, CardSpacing);
            cards.Add(cardRoot.Add(card));
        }
        UpdateCurrentTime(clock);
    }

    /// <summary>Called every frame. Shows the time left in the level, and for how long the clock is still frozen.</summary>
    public void UpdateCurrentTime(MemoryClock clock)
    {
        foreach (var card in cards) card.UpdateTimeLeft(clock.TimeLeft);
        ShowTime(clock.TimeLeft);
        // The clock stays frozen while the window is in the background.
        if (IsFrozen && Stage.IsInForeground) SetFreezeTime(freezeTimeLeft - Stage.Clock.Delta);
    }

    /// <summary>Freezes the clock for some seconds. They only pass while the window is in the foreground.</summary>
    public void StartFreezeCountDown(float duration)
    {
        SetFreezeTime(duration);
        freezeSign.PunchScale((0.2f, 0.2f), 0.3f, 2);
    }

    public void ShowTurnCount(int count) => turnCountText.SetNumber(count);

    /// <summary>Highlights the number of turned tiles after the player has found a pair.</summary>
    public void HighlightTurnCount() =>
        this.TweenValue(0, 1, PairHighlightDuration, progress => turnCountText.Color = Color.Lerp("#8cf07c", Color.White, progress));

    private void ShowTime(float timeLeft)
    {
        var second = (int)MathF.Ceiling(timeLeft);
        if (second == shownSecond) return;
        shownSecond = second;
        Span<char> text = stackalloc char[8];
        text.TryWrite($"{second / 60}:{second % 60:D2}", out var length);
        timeText.SetText(text[..length]);
    }

    private void SetFreezeTime(float timeLeft)
    {
        freezeTimeLeft = timeLeft;
        freezeSign.Show(timeLeft);
        timeText.Color = IsFrozen ? FreezeSign.IceColor : Color.White;
    }
}
