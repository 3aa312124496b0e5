using static Quillet.Engine.Anchor;

namespace Quillet.Game.Tiles;

/// <summary>What counts in the memory game: the time, a card for each reward with its own piece of that time, and how many tiles were turned.</summary>
public sealed class TimerComponent : Node
{
    private const float PillWay = 264, CardWay = 118, PairTime = 1;

    private readonly Label seconds = new("Seconds") { TextSize = 36, X = 24, Size = (92, 50), MinTextSize = 20 };
    private readonly Label turns = new("Turns") { TextSize = 36, X = 28, Size = (80, 50), MinTextSize = 20 };
    private readonly FreezeSign frost = new() { Position = (-PillWay, -56) };
    private readonly Node cards = new("Rewards");
    private readonly List<Card> rewards = [];
    private int second = -1;
    private float frozen;

    public TimerComponent() : base("Timer")
    {
        Add(new ScaledWidgets(
            new Panel("Clock")
            {
                Picture = "ui/bar", Size = (152, 60), X = -PillWay,
                Children = [seconds, new Panel { Picture = "ui/icon-stopwatch", Size = (64, 64), Anchor = Left, X = 26 }],
            },
            frost, cards,
            new Panel("TurnedTiles")
            {
                Picture = "ui/bar", Size = (152, 60), X = PillWay,
                Children = [turns, Small("tiles/back", -56, 14), Small("tiles/12", -36, -10)],
            }));

        static Panel Small(Picture picture, float x, float turn) => new() { Picture = picture, Size = (42, 44), Position = (x, 1), Rotation = turn };
    }

    public bool IsFrozen => frozen > 0;

    public void Init(FlipClock clock, IReadOnlyList<Prize> prizes, int paid)
    {
        cards.DestroyChildrenNow();
        rewards.Clear();
        for (var stage = 0; stage < prizes.Count; stage++)
        {
            var x = (stage - (prizes.Count - 1) / 2f) * CardWay;
            rewards.Add(cards.Add(new Card(prizes[stage], clock.GetMinTimeLeft(stage), clock.GetMinTimeLeft(stage + 1), stage < paid) { X = x }));
        }
        UpdateCurrentTime(clock);
    }

    public void UpdateCurrentTime(FlipClock clock)
    {
        foreach (var reward in rewards) reward.Hold(clock.TimeLeft);
        if (IsFrozen && Stage.IsInForeground) Freeze(frozen - Stage.Clock.Delta);
        if ((int)MathF.Ceiling(clock.TimeLeft) is var now && now == second) return;
        second = now;
        Span<char> text = stackalloc char[8];
        seconds.SetText(text.TryWrite($"{now / 60}:{now % 60:D2}", out var length) ? text[..length] : default);
    }

    public void ShowTurns(int count) => turns.SetNumber(count);

    /// <summary>The last two turns were good ones.</summary>
    public void ShowPair() => this.TweenValue(0, 1, PairTime, share => turns.Color = Color.Lerp("#8cf07c", Color.White, share));

    /// <summary>Holds the clock, and shows for how long, while the player is at this window.</summary>
    public void StartFreezeCountDown(float time)
    {
        Freeze(time);
        frost.PunchScale((0.2f, 0.2f), 0.3f, 2);
    }

    private void Freeze(float left)
    {
        frozen = left;
        frost.Show(left);
        seconds.Color = IsFrozen ? FreezeSign.IceColor : Color.White;
    }

    /// <summary>
    /// A reward with the star that comes with it, and how much of its time is left.
    /// When that has run out both are lost, and the one before it is next.
    /// </summary>
    private sealed class Card : Panel
    {
        private const float BarWidth = 86;

        private readonly Panel icon, bar = new("Left") { Picture = "ui/pill", Color = "#ffb43a", Anchor = Left, Pivot = (0, 0.5f), Height = 14 };
        private readonly Panel star = new("Star") { Picture = "ui/icon-star", Size = (42, 42), Anchor = TopRight, Position = (-8, -10) };
        private readonly Label count;
        private readonly float from, to;
        private readonly bool isPaid;
        private bool isLost;

        public Card(Prize prize, float from, float to, bool isPaid) : base("Reward")
        {
            (this.from, this.to, this.isPaid) = (from, to, isPaid);
            (Picture, Size) = ("tiles/reward", (106, 142));
            icon = Add(new Panel { Picture = prize.Kind.Icon, Size = (54, 54), Y = 32 });
            count = Add(new Label { Text = $"+{prize.Count}", TextSize = 32, Color = Theme.Ink, Size = (92, 40), MinTextSize = 20, Y = -19 });
            if (isPaid) Add(new CheckMark(48) { Y = -45 });
            else Add(new Panel { Picture = "ui/pill", Color = "#ead9bd", Size = (BarWidth, 14), Y = -45, Children = [bar] });
            Add(star);
        }

        /// <summary>The first one is never lost.</summary>
        public void Hold(float left)
        {
            if (isPaid) return;
            var share = Math.Clamp((left - from) / (to - from), 0, 1);
            (bar.Active, bar.Width) = (share > 0, Math.Max(14, BarWidth * share));
            if (share <= 0 && !isLost) Lose();
        }

        private void Lose()
        {
            isLost = true;
            (Picture, icon.Alpha, count.Color, star.Color) = ("tiles/reward-lost", 0.4f, "#7b88b0", "#23335c90");
            this.PunchPosition((8, 0), 0.4f, 8);
        }
    }
}
