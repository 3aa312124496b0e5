namespace Quillet.Game.SideGames;

/// <summary>Makes pages by their names.</summary>
public static class PageFactory
{
    private static readonly Lazy<Dictionary<string, Type>> kinds = new(static () =>
        typeof(PageBase).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(PageBase)) && !type.IsAbstract).ToDictionary(static type => type.Name));

    public static UISystemConfig_Data? GetPageConfig(string pageName) => AppFacade.Instance.ConfigManager.GetUISystemConfigByName(pageName);

    /// <summary>The class that shows it.</summary>
    public static Type? FindType(UISystemConfig_Data page) => kinds.Value.GetValueOrDefault(page.Path) ?? Type.GetType(page.Path);

    /// <summary>None when there is no such page.</summary>
    public static PageBase? CreatePage(string pageName, Node parent)
    {
        if (GetPageConfig(pageName) is not { } row || FindType(row) is not { } kind)
        {
            KeelLog.Log.Error("Cannot load 'UiLayerConfig' named " + pageName);
            return null;
        }
        var page = (PageBase)Activator.CreateInstance(kind)!;
        parent.Add(new Node { Anchor = Anchor.Fill, Components = [page] });
        page.Init(row);
        return page;
    }
}
