using static Quillet.Engine.Theme;

namespace Quillet.Game;

/// <summary>The card of <see cref="WinDialog"/>. Its parts appear one after the other.</summary>
public sealed class WinCard : Card
{
    private const float PartInterval = 0.1f, FadeDuration = 0.2f;

    private readonly Label worldnameText = new("Level") { TextSize = Heading, Color = Ink };
    private readonly Node winScore;
    private readonly Label TotalText = new("Total") { TextSize = Theme.Title, Color = Gold.Dark };

    public WinCard(int level, int points) : base("Well done!", Coral)
    {
        worldnameText.Text = $"{LanguageManager.Get("Common_Text_Level")} {level}";
        TotalText.Text = $"{points:N0}";
        winScore = new Row
        {
            Spacing = 14, FitWidth = true, FitHeight = true,
            Children = [new Panel { Picture = "ui/icon-glowing-star", Size = (86, 86) }, TotalText],
        };
        foreach (var part in new[] { worldnameText, winScore, Friends, Buttons }) Add(part);
        Buttons.Add(Btn_Video);
        Buttons.Add(NextButton);
        Add(ShareButton);
    }

    public winFriendComp Friends { get; } = new();
    public Column Buttons { get; } = new() { Name = "Buttons", FitWidth = true, FitHeight = true, Spacing = 20 };
    public Button NextButton { get; } = new(Green, "Next", Theme.Title) { Name = "Next", Size = (356, 124) };
    public Button Btn_Video { get; } = new(Purple, "", Body) { Name = "Video", Picture = Purple.Small, Size = (260, 80), Active = false };
    public Button ShareButton { get; } = new()
    {
        Name = "Share", Picture = Green.Round, Icon = "ui/share", IconSize = 38, Size = (84, 84), Anchor = Anchor.TopLeft,
        Position = (16, -24), IgnoresLayout = true,
    };

    /// <param name="gained">Whether the player has gained points, which are highlighted then.</param>
    public Tween Appear(bool gained)
    {
        foreach (var part in new[] { worldnameText, winScore, Friends, Buttons }) part.Alpha = 0;
        var sequence = new Sequence(this)
            .Insert(0, () => winScore.Scale = (1.3f, 1.3f))
            .Insert(PartInterval, worldnameText.FadeTo(1, FadeDuration))
            .Insert(2 * PartInterval, winScore.FadeTo(1, FadeDuration))
            .Insert(3 * PartInterval, Buttons.FadeTo(1, FadeDuration))
            .Insert(4 * PartInterval, Friends.FadeTo(1, FadeDuration))
            .Insert(1, winScore.ScaleTo(1.4f, FadeDuration));
        if (gained) sequence.Insert(1.9f, winScore.PunchScale((0.15f, 0.15f), 0.5f, 3));
        return sequence.Insert(2.4f, winScore.ScaleTo(1, FadeDuration));
    }

    /// <summary>Lets the displayed total score count up.</summary>
    public Tween Count(int from, int to)
    {
        Sound.Instance?.Play(Sound.Others.WinAddScore, 1);
        return TotalText.TweenValue(from, to, 0.8f, value => TotalText.SetNumber((int)MathF.Round(value), "N0"));
    }
}
