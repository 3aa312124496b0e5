namespace Quillet.Game.SideGames;

/// <summary>Creates the pages of the puzzle games by their names.</summary>
public static class PageFactory
{
    /// <summary>All classes of pages, by their names.</summary>
    private static readonly Lazy<Dictionary<string, Type>> PageTypes = new(static () => typeof(PageBase).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(PageBase)) && !type.IsAbstract).ToDictionary(static type => type.Name));

    public static UISystemConfig_Data? GetPageConfig(string pageName) =>
        AppFacade.Instance.ConfigManager.GetUISystemConfigByName(pageName);

    public static Type? FindType(UISystemConfig_Data page) =>
        PageTypes.Value.GetValueOrDefault(page.Path) ?? Type.GetType(page.Path);

    /// <summary>Creates a page and adds it to a node. Returns null if there is no page with this name.</summary>
    public static PageBase? CreatePage(string pageName, Node parent)
    {
        if (GetPageConfig(pageName) is not { } row || FindType(row) is not { } type)
        {
            KeelLog.Log.Error("Cannot load 'UiLayerConfig' named " + pageName);
            return null;
        }
        var page = (PageBase)Activator.CreateInstance(type)!;
        parent.Add(new Node { Anchor = Anchor.Fill, Components = [page] });
        page.Init(row);
        return page;
    }
}
