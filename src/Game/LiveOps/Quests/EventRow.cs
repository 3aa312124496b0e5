using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A row of the events panel: what is on, a line about it, and a button that leads there.</summary>
public class EventRow : Panel
{
    private const float TextAt = 140, IconSize = 104;

    private readonly Label about;

    /// <summary>Leads there.</summary>
    public Button OpenButton { get; }

    public EventRow(string title, Tone tone, Picture picture, string go, Action click)
    {
        (Picture, Size) = ("ui/panel-cream", (TallCard.InnerWidth, 150));
        Add(new Panel("Icon") { Picture = picture, Size = picture.Size * (IconSize / Math.Max(picture.Size.X, picture.Size.Y)), Anchor = Left, X = 70 });
        Add(new Label
        {
            Text = title, TextSize = 38, MinTextSize = Theme.Small, Color = tone.Dark, Align = Align.Left,
            Anchor = Left, Pivot = (0, 0.5f), Position = (TextAt, 20), Size = (260, 50),
        });
        about = Add(new Label
        {
            TextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left,
            Anchor = Left, Pivot = (0, 0.5f), Position = (TextAt, -28), Size = (270, 30),
        });
        OpenButton = Add(new Button(Theme.Blue, go, Theme.Body)
        {
            Picture = Theme.Blue.Small, DisabledPicture = Theme.Grey.Small, Size = (152, 78), Anchor = Right, X = -88, Click = click,
        });
    }

    public string Description { get => about.Text; set => about.Text = value; }

    /// <summary>Shows the time that is left, or another text, and removes the row when the time is over.</summary>
    public void ShowCountdown(Func<int> getSecondsLeft, Func<string>? getText = null) => AddComponent(new CountDown(getSecondsLeft, seconds =>
    {
        if (seconds > 0) Description = getText?.Invoke() ?? $"{new CountDownTime(seconds)}";
        else Destroy();
    }));

    /// <summary>The player isn't that far yet.</summary>
    public void Lock(int level)
    {
        Description = $"Opens at level {level}";
        OpenButton.Interactable = false;
        OpenButton.FindDeep<Caption>()?.Outline = Theme.Grey.Dark;
    }
}
