namespace Quillet.Desktop;

/// <summary>Shows small tools for developers that the game itself doesn't open.</summary>
internal static class ToolExamples
{
    public static Node CreateAttributionTool() => CreateTool(static () => [new DemoGui(), new ShowFPS()]);

    public static Node CreateFileTool() => CreateTool(static () =>
    {
        var files = new TestScript();
        Stage.Persistent.After(0.5f, files.LoadAIcon);
        Stage.Persistent.After(0.5f, files.LoadABonus);
        return [files];
    });

    public static Node CreateLongList() => new Panel
    {
        Picture = "ui/card-plain", Size = (640, 1000),
        Children = [new Node { Anchor = Anchor.Fill, Size = (-80, -80), Components = [new ToolLoader(static () => [new TestMain()])] }],
    };

    /// <summary>Loads the game's texts and files. In the real game, they are loaded when the game starts.</summary>
    public static void LoadTexts()
    {
        AppFacade.Instance.AddManager<ResourceManager>(ManagerName.ResourceManager);
        AppFacade.Instance.AddManager<LanguageManager>(ManagerName.LanguageManager);
    }

    /// <summary>Returns a node that first loads the game's texts and files, and then creates the tools that need them.</summary>
    private static Node CreateTool(Func<Component[]> createTools) =>
        new Column { FitWidth = true, FitHeight = true, Components = [new ToolLoader(createTools)] };

    private sealed class ToolLoader(Func<Component[]> createTools) : Component
    {
        protected override void OnCreate()
        {
            LoadTexts();
            foreach (var tool in createTools()) Node.AddComponent(tool);
        }
    }
}
