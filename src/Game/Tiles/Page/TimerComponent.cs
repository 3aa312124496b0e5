using static Quillet.Engine.Anchor;

namespace Quillet.Game.Tiles;

/// <summary>The clock as it is seen: a bar that runs down, and on it the rewards that are still held.</summary>
public sealed class TimerComponent : Node
{
    private const float BarWidth = 560;

    private readonly Panel bar = new("Bar") { Picture = "ui/fill-gold", Anchor = Left, Pivot = (0, 0.5f), X = 5, Size = (BarWidth - 10, 30) };
    private readonly Label countdown = new("Seconds") { TextSize = Theme.Body, Outline = Theme.Blue.Dark, OutlineWidth = 3 };
    private readonly Caption freezeCountDown = new("", Theme.Body, Theme.Blue) { Name = "Freeze", Y = -66, Active = false };
    private readonly Caption flipRemainingStep = new("", Theme.Small, Theme.Purple) { Name = "Flips", Y = -66 };
    private readonly Node track;
    private readonly List<Marker> rewards = [];
    private int second = -1;

    public TimerComponent() : base("Timer")
    {
        track = new Panel("Track") { Picture = "ui/track-dark", Size = (BarWidth, 40), Children = [bar, countdown] };
        Add(new Housed(track, freezeCountDown, flipRemainingStep));
    }

    public void Init(FlipClock clock, IReadOnlyList<Prize> prizes, int paid)
    {
        foreach (var old in rewards) old.DestroyNow();
        rewards.Clear();
        for (var stage = 0; stage < prizes.Count; stage++)
            rewards.Add(track.Add(new Marker(prizes[stage], clock.Begins(stage), stage < paid) { X = BarWidth * (clock.Begins(stage) / clock.Total - 0.5f) }));
        UpdateCurrentTime(clock);
    }

    public void UpdateCurrentTime(FlipClock clock)
    {
        bar.Width = Math.Max(30, (BarWidth - 10) * clock.Left / clock.Total);
        if ((int)MathF.Ceiling(clock.Left) is var now && now != second) countdown.SetNumber(second = now);
        foreach (var reward in rewards) reward.Hold(clock.Left);
    }

    public void ShowFlips(int left, bool gained = false)
    {
        flipRemainingStep.Text = $"Turns: {Math.Max(left, 0)}";
        if (!gained) return;
        flipRemainingStep.Color = "#8df58a";
        flipRemainingStep.ColorTo(Color.White, 1);
    }

    /// <summary>Shows how long the clock stands.</summary>
    public void StartFreezeCountDown(float seconds)
    {
        (freezeCountDown.Active, flipRemainingStep.Active) = (true, false);
        this.Number(seconds, 0, seconds, left => freezeCountDown.Text = $"Frozen: {left:0.0}").Ease(Ease.Linear)
            .Then(() => (freezeCountDown.Active, flipRemainingStep.Active) = (false, true));
    }

    /// <summary>A reward at the end of its stage. It loses its colour with the time for it.</summary>
    private sealed class Marker : Panel
    {
        private readonly float until;
        private readonly bool isPaid;

        public Marker(Prize prize, float until, bool isPaid) : base("Reward")
        {
            (this.until, this.isPaid) = (until, isPaid);
            (Picture, Size, Y) = ("ui/disc-white", (66, 66), 34);
            Add(new Panel { Picture = isPaid ? "ui/check" : prize.What.Icon, Size = isPaid ? (34, 34) : (46, 46), Color = isPaid ? Theme.Green : Color.White });
        }

        /// <summary>The first one is never lost.</summary>
        public void Hold(float left) => Alpha = isPaid || until == 0 || left > until ? 1 : 0.35f;
    }
}
