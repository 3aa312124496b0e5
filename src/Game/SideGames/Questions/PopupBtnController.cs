namespace Quillet.Game.SideGames;

/// <summary>A button of a question, with what it takes below its name.</summary>
public sealed class PopupBtnController : Button
{
    private const float Plain = 114, Priced = 150;

    private readonly Caption text = new("", 38, Theme.Green) { Size = (200, 50), MinTextSize = 20 };
    private readonly Caption count = new("", 34, Theme.Green);
    private readonly Panel icon = new() { Size = (44, 44) };
    private readonly Row price;
    private Tween? blinking;

    public PopupBtnController(string name)
    {
        Name = name;
        price = new Row { Spacing = 6, FitWidth = true, FitHeight = true, Children = [icon, count] };
        Add(new Column { Anchor = Anchor.Fill, Y = 4, Spacing = 2, Children = [text, price] });
    }

    /// <summary>Both buttons of a question are equally high.</summary>
    public void Show(PopupAnswer answer, bool isHigh)
    {
        (Picture, DisabledPicture, Height) = (answer.Tone.Button, Theme.Grey.Button, isHigh ? Priced : Plain);
        (text.Text, text.Outline, count.Outline) = (answer.Text, answer.Tone.Dark, answer.Tone.Dark);
        price.Active = answer.Price is { rewardCount: > 0 };
        Interactable = answer.Tone != Theme.Grey;
        if (answer.Price is { Prize: { } prize }) icon.Picture = prize.Icon;
        if (answer.Price is { } cost) count.SetNumber(cost.rewardCount, "N0");
        blinking?.Kill();
        Scale = Vec2.One;
        if (answer.Blinks) blinking = this.ScaleTo(1.05f, 0.6f).Ease(Ease.SineInOut).Loop(mirror: true);
    }
}
