namespace Quillet.Game.SideGames;

/// <summary>A page that a full page has replaced. It opens again, with the same parameter, when that page closes.</summary>
public sealed record PageHistory(string pageName, bool isFullPage, object? pageParam)
{
    public PageHistory(PageBase page) : this(page.pageConfig.Name, page.isFullPage, page.pageParam) { }
}
