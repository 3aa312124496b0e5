namespace Quillet.Game.SideGames;

/// <summary>One of the two buttons below a question. It can show a price.</summary>
public sealed class PopupBtnController : Button
{
    private const float NormalHeight = 114, HeightWithPrice = 150;

    private readonly Caption text = new("", 38, Theme.Green) { Size = (200, 50), MinTextSize = 20 };
    private readonly Caption priceText = new("", 34, Theme.Green);
    private readonly Panel priceIcon = new() { Size = (44, 44) };
    private readonly Row priceRow;
    private Tween? pulse;

    public PopupBtnController(string name)
    {
        Name = name;
        priceRow = new Row { Spacing = 6, FitWidth = true, FitHeight = true, Children = [priceIcon, priceText] };
        Add(new Column { Anchor = Anchor.Fill, Y = 4, Spacing = 2, Children = [text, priceRow] });
    }

    /// <param name="isHigh">Whether the button is high enough to show a price. If one of a question's two buttons has a price, both are high.</param>
    public void Show(PopupAnswer answer, bool isHigh)
    {
        Picture = answer.Tone.Button;
        DisabledPicture = Theme.Grey.Button;
        Height = isHigh ? HeightWithPrice : NormalHeight;
        text.Text = answer.Text;
        text.OutlineColor = answer.Tone.Dark;
        Interactable = answer.Tone != Theme.Grey;
        priceText.OutlineColor = answer.Tone.Dark;
        priceRow.Active = answer.Price is { rewardCount: > 0 };
        if (answer.Price is { Prize: { } prize }) priceIcon.Picture = prize.Icon;
        if (answer.Price is { } price) priceText.SetNumber(price.rewardCount, "N0");
        pulse?.Kill();
        Scale = Vec2.One;
        if (answer.IsPulsing) pulse = this.ScaleTo(1.05f, 0.6f).Ease(Ease.SineInOut).Loop(mirror: true);
    }
}
