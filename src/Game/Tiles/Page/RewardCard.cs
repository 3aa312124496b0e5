using static Quillet.Engine.Anchor;

namespace Quillet.Game.Tiles;

/// <summary>Shows a reward of the memory game, and a bar that shrinks until the player can no longer get the reward.</summary>
internal sealed class RewardCard : Panel
{
    private const float BarWidth = 86, BarHeight = 14;

    private readonly Panel icon;
    private readonly Label countText;
    private readonly Panel timeBar = new("Left")
    {
        Picture = "ui/pill", Color = "#ffb43a", Anchor = Left, Pivot = (0, 0.5f), Height = BarHeight,
    };
    private readonly Panel star = new("Star")
    {
        Picture = "ui/icon-star", Size = (42, 42), Anchor = TopRight, Position = (-8, -10),
    };
    private readonly float lostAt;
    private readonly float fullAt;
    private readonly bool isPaid;
    private bool isLost;

    /// <param name="lostAt">When the clock shows this time, the player can no longer get the reward.</param>
    /// <param name="fullAt">When the clock shows this time, the reward's bar begins to shrink.</param>
    /// <param name="isPaid">Whether the player already received the reward in an earlier attempt.</param>
    public RewardCard(Prize prize, float lostAt, float fullAt, bool isPaid) : base("Reward")
    {
        this.lostAt = lostAt;
        this.fullAt = fullAt;
        this.isPaid = isPaid;
        Picture = "tiles/reward";
        Size = (106, 142);
        icon = Add(new Panel { Picture = prize.Kind.Icon, Size = (54, 54), Y = 32 });
        countText = Add(new Label { Text = $"+{prize.Count}", TextSize = 32, Color = Theme.Ink, Size = (92, 40), MinTextSize = 20, Y = -19 });
        if (isPaid) Add(new CheckMark(48) { Y = -45 });
        else Add(new Panel { Picture = "ui/pill", Color = "#ead9bd", Size = (BarWidth, BarHeight), Y = -45, Children = [timeBar] });
        Add(star);
    }

    /// <summary>Shows how much time is left to get the reward.</summary>
    /// <param name="timeLeft">The time left in the level, in seconds.</param>
    public void UpdateTimeLeft(float timeLeft)
    {
        if (isPaid) return;
        var share = Math.Clamp((timeLeft - lostAt) / (fullAt - lostAt), 0, 1);
        timeBar.Active = share > 0;
        timeBar.Width = Math.Max(BarHeight, BarWidth * share);
        if (share <= 0 && !isLost) ShowLost();
    }

    private void ShowLost()
    {
        isLost = true;
        Picture = "tiles/reward-lost";
        icon.Alpha = 0.4f;
        countText.Color = "#7b88b0";
        star.Color = "#23335c90";
        this.PunchPosition((8, 0), 0.4f, 8);
    }
}
