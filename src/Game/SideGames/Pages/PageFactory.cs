namespace Quillet.Game.SideGames;

/// <summary>Creates pages by their names in the table of pages.</summary>
public static class PageFactory
{
    /// <summary>All page classes, by name.</summary>
    private static readonly Lazy<Dictionary<string, Type>> PageTypes = new(static () => typeof(PageBase).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(PageBase)) && !type.IsAbstract).ToDictionary(static type => type.Name));

    public static UISystemConfig_Data? GetPageConfig(string pageName) => AppFacade.Instance.ConfigManager.GetUISystemConfigByName(pageName);

    public static Type? FindType(UISystemConfig_Data page) => PageTypes.Value.GetValueOrDefault(page.Path) ?? Type.GetType(page.Path);

    /// <summary>Creates a page and adds it to a parent. Returns null, and logs an error, if there is no such page.</summary>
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
