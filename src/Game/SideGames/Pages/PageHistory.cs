namespace Quillet.Game.SideGames;

/// <summary>A page that another page has replaced. It opens again when the other page closes.</summary>
public sealed record PageHistory(string pageName, bool isFullPage, object? pageParam)
{
    public PageHistory(PageBase page) : this(page.pageConfig.Name, page.isFullPage, page.pageParam) { }
}
