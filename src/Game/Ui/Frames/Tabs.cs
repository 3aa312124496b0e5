using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A choice of two or three pages: <c>new Tabs("Invite", "Your code") { Changed = Show }</c>. The first one is chosen.</summary>
public class Tabs : Panel
{
    private const float Edge = 6;

    private readonly Panel chosen;
    private readonly Label[] names;

    public Tabs(params string[] pages) : this(Card.InnerWidth, pages) { }

    public Tabs(float room, params string[] pages)
    {
        (Name, Picture, Color, Size) = ("Tabs", "ui/pill", "#efdcb8", (room, 68));
        var width = (Width - 2 * Edge) / pages.Length;
        chosen = Add(new Panel { Picture = "ui/pill", Size = (width, Height - 2 * Edge), Anchor = Left });
        names = Array.ConvertAll(pages, static page => new Label { Text = page, TextSize = Theme.Small + 4 });
        for (var i = 0; i < pages.Length; i++)
        {
            var page = i;
            Add(new Button { Name = pages[i], Size = (width, Height), Anchor = Left, X = Middle(i), Click = () => Choose(page), Children = [names[i]] });
        }
        Show();
    }

    public int Page { get; private set; }
    public Action<int>? Changed { get; set; }

    private float Middle(int page) => Edge + (Width - 2 * Edge) / names.Length * (page + 0.5f);

    public void Choose(int page)
    {
        if (page == Page) return;
        Page = page;
        Sound.instance?.Play(Sound.Others.PageTurn, 1);
        Show();
        Changed?.Invoke(page);
    }

    private void Show()
    {
        chosen.X = Middle(Page);
        for (var i = 0; i < names.Length; i++) names[i].Color = i == Page ? Theme.Ink : "#7a5a2c";
    }
}
