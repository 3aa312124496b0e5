using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Whether a daily gift is claimed, can be claimed now, is the next one, or comes later.</summary>
public enum SignItemState { Claimed, ClaimableNow, Next, Later }

/// <summary>A row in the list of daily gifts, with the gift of one day. Today's row is larger and golden.</summary>
public sealed class DailySignItem(int dayIndex, UserConfigDailyGiftItem gifts, bool isLast) : Node($"Day{dayIndex + 1}")
{
    private const int Week = 7;

    private Label? countdownLabel;
    private bool isShownAsToday;

    public SignItemState itemState { get; private set; }

    /// <summary>Called when the player clicks today's gift to claim it.</summary>
    public required Action OnClaim { get; init; }

    /// <summary>Whether this is the last day or the end of a week. Such days have a better gift and another colour.</summary>
    private bool IsSpecial => isLast || (dayIndex + 1) % Week == 0;

    /// <param name="isTodaysGift">Whether the row shows today's gift, claimed or not.</param>
    public void SetState(SignItemState state, bool isTodaysGift)
    {
        var isUnchanged = itemState == state && isShownAsToday == isTodaysGift;
        if (isUnchanged && Children.Count > 0) return;
        itemState = state;
        isShownAsToday = isTodaysGift;
        DestroyChildrenNow();
        if (isTodaysGift) ShowToday();
        else ShowDay();
    }

    public void UpdateCountdown(TimeSpan timeLeft) =>
        countdownLabel?.Text = $"{new CountDownTime((int)timeLeft.TotalSeconds)}";

    private void ShowDay()
    {
        var look = IsSpecial ? Look.Special : Look.Plain;
        Size = (TallCard.InnerWidth, IsSpecial ? 142 : 122);
        Add(new Panel { Picture = "ui/box-28", Color = look.Lip, Anchor = Fill });
        Add(new Panel { Picture = "ui/box-28", Color = look.Face, Anchor = Fill, Size = (0, -5), Y = 2.5f });
        Add(CreateDayTab(92, look)).X = 62;

        var rewards = Add(CreateRewards());
        if (itemState == SignItemState.Next) AddCountdown(look.Ink);
        if (itemState == SignItemState.Claimed)
        {
            rewards.Alpha = 0.5f;
            Add(new CheckMark(50) { Anchor = Right, Position = (-44, 2) });
        }
        else if (gifts.Hint3Unlock && !Data.SkillData.MultiHintUnlock) ShowUnlock(rewards);
    }

    /// <summary>Creates the icons of the rewards. They are further left if the row also shows a countdown or a check mark at the right.</summary>
    private Row CreateRewards()
    {
        var x = itemState switch
        {
            SignItemState.Next => -18,
            SignItemState.Claimed => 24,
            _ => 46,
        };
        var hasCountdown = itemState == SignItemState.Next;
        var iconSize = IsSpecial && !hasCountdown ? 88 : 76;
        var row = new Row { FitWidth = true, FitHeight = true, Spacing = hasCountdown ? 18 : 44, Position = (x, 2) };
        foreach (var reward in DailySignChildGift.CreateAll(gifts)) row.Add(reward.CreateRow(iconSize));
        return row;
    }

    private void AddCountdown(Color color)
    {
        countdownLabel = new() { TextSize = Theme.Body, Color = color };
        Add(new Column
        {
            FitWidth = true, FitHeight = true, Spacing = 0, Anchor = Right, Position = (-86, 2),
            Children = [new Label { Text = "Tomorrow", TextSize = Theme.Small, Color = Theme.SoftInk }, countdownLabel],
        });
    }

    /// <summary>Shows on this row that the day's gift unlocks the multi hint. A click on the row explains that hint.</summary>
    private void ShowUnlock(Node rewards)
    {
        rewards.Add(new Particles
        {
            Picture = "ui/spark", IgnoresLayout = true, Size = (150, 70), Rate = 4, Lifetime = (0.6f, 1.2f), Speed = 0, ParticleSize = (14, 30),
            ColorsOverLifetime = [Color.Clear, Theme.Gold, Color.Clear],
        });
        Add(new Badge("New") { Position = (-30, -10) });
        Add(new Button { Anchor = Fill, Click = static () => DialogController.Instance?.ShowDialog(DialogType.MultiHintGuideDialog) });
    }

    private void ShowToday()
    {
        Size = (TallCard.InnerWidth, 256);
        Add(new Panel { Picture = "gifts/today", Size = (720, 320), Y = -8 });
        Add(CreateDayTab(124, Look.Today)).Position = (60, -4);
        var row = Add(new Row { FitWidth = true, FitHeight = true, Spacing = 90, Position = (80, -12) });
        foreach (var gift in DailySignChildGift.CreateAll(gifts))
            row.Add(gift.CreateColumn(116, new() { TextSize = 46, Color = Theme.Ink }));
        Add(new Panel
        {
            Picture = Theme.Coral.Small, Size = (176, 76), Anchor = Top, Y = -16,
            Children = [new Caption("Today", 36, Theme.Coral) { Y = 2 }],
        });
        if (itemState == SignItemState.Claimed) Add(new CheckMark(64) { Anchor = Right, Position = (-14, 84) });
        else Add(new Button { Name = "Take", Anchor = Fill, Click = OnClaim });
    }

    /// <summary>Creates the square with the number of the day.</summary>
    private Panel CreateDayTab(float size, Look look) => new("Day")
    {
        Picture = "ui/box-28", Color = look.Tab, Size = (size, size), Anchor = Left,
        Children = [
            new Label { Text = "Day", TextSize = Math.Max(Theme.Small, size * 0.22f), Color = look.Ink, Y = size * 0.23f },
            new Label { Text = $"{dayIndex + 1}", TextSize = size * 0.46f, Color = look.Ink, Y = -size * 0.15f },
        ],
    };

    /// <summary>The colours of a row: its surface, its darker lower edge, the square with the day's number, and the text.</summary>
    private sealed record Look(Color Face, Color Lip, Color Tab, Color Ink)
    {
        public static readonly Look Plain = new("#eaf6f1", "#c6e3d8", "#c3ebdd", "#1d5a4a");
        public static readonly Look Special = new("#eee6ff", "#d3c0fa", "#d6c7f8", "#512fa0");
        public static readonly Look Today = new("#fff3c4", "#e8951f", "#ffcf6b", "#7a3d0c");
    }
}
