/*
 * Lays out the level, the total score, the friends and the buttons, and supplies their animations;
 * the dialog sets the click handlers and decides whether the video button is visible. The
 * constructor shows the total it is given, Appear fades the parts in, and CountUp then raises the
 * displayed number. Both methods return their tween, so the caller can continue after it.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Game;

/// <summary>The card of <see cref="WinDialog"/>. Its parts appear one after the other.</summary>
public sealed class WinCard : Card
{
    private const float PartInterval = 0.1f, FadeDuration = 0.2f;

    private readonly Label levelLabel = new("Level") { TextSize = Heading, Color = Ink };
    private readonly Label totalLabel = new("Total") { TextSize = Theme.Title, Color = Gold.Dark };
    private readonly Node scoreRow;

    /// <summary>The parts that appear one after the other.</summary>
    private readonly Node[] parts;

    public WinCard(int level, int points) : base("Well done!", Coral)
    {
        levelLabel.Text = $"{LanguageManager.Get("Common_Text_Level")} {level}";
        totalLabel.Text = $"{points:N0}";
        scoreRow = new Row
        {
            Spacing = 14, FitWidth = true, FitHeight = true,
            Children = [new Panel { Picture = "ui/icon-glowing-star", Size = (86, 86) }, totalLabel],
        };
        // This is the order in which the parts are added to the card, not that of their
        // appearance: Appear fades in the buttons before the friends.
        parts = [levelLabel, scoreRow, Friends, Buttons];
        foreach (var part in parts) Add(part);
        Buttons.Add(VideoButton);
        Buttons.Add(NextButton);
        Add(ShareButton);
    }

    public winFriendComp Friends { get; } = new();
    public Column Buttons { get; } = new() { Name = "Buttons", FitWidth = true, FitHeight = true, Spacing = 20 };
    public Button NextButton { get; } = new(Green, "Next", Theme.Title) { Name = "Next", Size = (356, 124) };

    /// <summary>Offers coins for watching a video. Hidden at first.</summary>
    public Button VideoButton { get; } = new(Purple, "", Body) { Name = "Video", Picture = Purple.Small, Size = (260, 80), Active = false };

    public Button ShareButton { get; } = new()
    {
        Name = "Share", Picture = Green.Round, Icon = "ui/share", IconSize = 38, Size = (84, 84), Anchor = Anchor.TopLeft,
        Position = (16, -24), IgnoresLayout = true,
    };

    /// <param name="gained">Whether the player has gained points, which are highlighted then.</param>
    public Tween Appear(bool gained)
    {
        // The share button isn't among the parts, so it doesn't fade in with them.
        foreach (var part in parts) part.Alpha = 0;
        // The fades start at 0.1 s for the level, 0.2 for the score, 0.3 for the buttons and 0.4
        // for the friends. Each lasts 0.2 s, so neighbours overlap.
        var sequence = new Sequence(this)
            .Insert(0, () => scoreRow.Scale = (1.3f, 1.3f))
            .Insert(PartInterval, levelLabel.FadeTo(1, FadeDuration))
            .Insert(2 * PartInterval, scoreRow.FadeTo(1, FadeDuration))
            .Insert(3 * PartInterval, Buttons.FadeTo(1, FadeDuration))
            .Insert(4 * PartInterval, Friends.FadeTo(1, FadeDuration))
            .Insert(1, scoreRow.ScaleTo(1.4f, FadeDuration));
        // Starts at 1.9 s and lasts 0.5 s, so it ends at 2.4 s, just when the row starts to shrink
        // to its normal size.
        if (gained) sequence.Insert(1.9f, scoreRow.PunchScale((0.15f, 0.15f), 0.5f, 3));
        return sequence.Insert(2.4f, scoreRow.ScaleTo(1, FadeDuration));
    }

    /// <summary>Lets the displayed total score count up.</summary>
    public Tween CountUp(int from, int to)
    {
        Sound.Instance?.Play(Sound.Others.WinAddScore, 1);
        // The tween passes through fractions, which are rounded so that only whole points are
        // displayed.
        return totalLabel.TweenValue(from, to, 0.8f, value => totalLabel.SetNumber((int)MathF.Round(value), "N0"));
    }
}
