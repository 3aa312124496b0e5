namespace Quillet.Game.SideGames;

/// <summary>A page that a full page pushed away, with what it had been opened with.</summary>
public sealed record PageHistory(string pageName, bool isFullPage, object? pageParam)
{
    public PageHistory(PageBase page) : this(page.pageConfig.Name, page.isFullPage, page.pageParam) { }
}
