namespace Quillet.Game;

/// <summary>The question mark at the upper left corner of a card.</summary>
public sealed class HelpButton : Button
{
    public HelpButton(Action explain)
    {
        Name = "Help";
        Picture = Theme.Blue.Round;
        Icon = "ui/question";
        IconSize = 36;
        Size = (76, 76);
        Anchor = Anchor.TopLeft;
        Position = (38, -34);
        Click = explain;
    }
}
