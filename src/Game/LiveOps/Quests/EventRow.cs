using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A row of the events panel, with an icon, the event's title, a description, and a button that opens the event.</summary>
public class EventRow : Panel
{
    private const float TextX = 140, IconSize = 104;

    private readonly Label description;

    public EventRow(string title, Tone tone, Picture picture, string buttonText, Action click)
    {
        Picture = "ui/panel-cream";
        Size = (TallCard.InnerWidth, 150);
        var iconScale = IconSize / Math.Max(picture.Size.X, picture.Size.Y);
        Add(new Panel("Icon") { Picture = picture, Size = picture.Size * iconScale, Anchor = Left, X = 70 });
        Add(new Label
        {
            Text = title, TextSize = 38, MinTextSize = Theme.Small, Color = tone.Dark, Align = Align.Left,
            Anchor = Left, Pivot = (0, 0.5f), Position = (TextX, 20), Size = (260, 50),
        });
        description = Add(new Label
        {
            TextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left,
            Anchor = Left, Pivot = (0, 0.5f), Position = (TextX, -28), Size = (270, 30),
        });
        OpenButton = Add(new Button(Theme.Blue, buttonText, Theme.Body)
        {
            Picture = Theme.Blue.Small, DisabledPicture = Theme.Grey.Small, Size = (152, 78), Anchor = Right, X = -88, Click = click,
        });
    }

    public Button OpenButton { get; }

    /// <summary>The text below the event's title.</summary>
    public string Description { get => description.Text; set => description.Text = value; }

    /// <summary>Shows how much time is left, or the text that <paramref name="getText"/> returns. The row disappears when the time is over.</summary>
    public void ShowCountdown(Func<int> getSecondsLeft, Func<string>? getText = null)
    {
        AddComponent(new CountDown(getSecondsLeft, OnChanged));

        void OnChanged(int secondsLeft)
        {
            if (secondsLeft > 0) Description = getText?.Invoke() ?? $"{new CountDownTime(secondsLeft)}";
            else Destroy();
        }
    }

    /// <summary>Disables the button and shows which level the player must reach to open the event.</summary>
    public void Lock(int level)
    {
        Description = $"Opens at level {level}";
        OpenButton.Interactable = false;
        OpenButton.FindDeep<Caption>()?.OutlineColor = Theme.Grey.Dark;
    }
}
