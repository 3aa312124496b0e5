namespace Quillet.Game;

/// <summary>A dialog that explains a topic on several pages with pictures.</summary>
public sealed class HowToPlayDialog(string title, Tone tone, Func<IReadOnlyList<Node>> pages) : Dialog
{
    protected override Node CreateView() => new Card(title, tone)
    {
        Spacing = 14, Close = ClickClose, Children = [new HowToPlayNavigation(pages())],
    };
}
