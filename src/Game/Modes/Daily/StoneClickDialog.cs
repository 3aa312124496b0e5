namespace Quillet.Game;

/// <summary>A stone from near by, with what it stands for.</summary>
public sealed class StoneClickDialog : Dialog
{
    public const string StoneKey = "stone";

    private readonly Card card = new(" ", Theme.Purple);
    private readonly Panel pic = new("Stone") { Size = (260, 260) };
    private readonly Label textTheme = new("Theme") { TextSize = Theme.Heading, Color = Theme.Purple.Dark };
    private readonly Paragraph textThemedes = new("");

    protected override Node View()
    {
        card.Close = ClickClose;
        foreach (var part in (Node[])[pic, textTheme, textThemedes]) card.Add(part);
        return card;
    }

    public override void RefreshData()
    {
        var stone = Stone.All[dialogParams?.getExtraInt(StoneKey, 0) ?? 0];
        (card.Title, pic.Picture) = (stone.Name, stone.Picture);
        (textTheme.Text, textThemedes.Text) = (stone.Theme.ToUpperInvariant(), stone.Saying);
    }
}
