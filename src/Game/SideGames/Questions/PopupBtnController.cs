namespace Quillet.Game.SideGames;

/// <summary>A button of a question, with the price below its text.</summary>
public sealed class PopupBtnController : Button
{
    private const float NormalHeight = 114, HeightWithPrice = 150;

    private readonly Caption text = new("", 38, Theme.Green) { Size = (200, 50), MinTextSize = 20 };
    private readonly Caption count = new("", 34, Theme.Green);
    private readonly Panel icon = new() { Size = (44, 44) };
    private readonly Row price;
    private Tween? pulse;

    public PopupBtnController(string name)
    {
        Name = name;
        price = new Row { Spacing = 6, FitWidth = true, FitHeight = true, Children = [icon, count] };
        Add(new Column { Anchor = Anchor.Fill, Y = 4, Spacing = 2, Children = [text, price] });
    }

    /// <param name="hasPriceHeight">Whether one of the question's buttons has a price. Both buttons are equally high.</param>
    public void Show(PopupAnswer answer, bool hasPriceHeight)
    {
        Picture = answer.Tone.Button;
        DisabledPicture = Theme.Grey.Button;
        Height = hasPriceHeight ? HeightWithPrice : NormalHeight;
        text.Text = answer.Text;
        text.OutlineColor = answer.Tone.Dark;
        count.OutlineColor = answer.Tone.Dark;
        price.Active = answer.Price is { rewardCount: > 0 };
        Interactable = answer.Tone != Theme.Grey;
        if (answer.Price is { Prize: { } prize }) icon.Picture = prize.Icon;
        if (answer.Price is { } cost) count.SetNumber(cost.rewardCount, "N0");
        pulse?.Kill();
        Scale = Vec2.One;
        if (answer.IsPulsing) pulse = this.ScaleTo(1.05f, 0.6f).Ease(Ease.SineInOut).Loop(mirror: true);
    }
}
