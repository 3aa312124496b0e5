namespace Quillet.Desktop;

/// <summary>Small tools for whoever works on the game, which no way in it leads to.</summary>
internal static class ToolExamples
{
    public static Node Attribution() => Tool(static () => [new DemoGui(), new ShowFPS()]);
    public static Node Files() => Tool(static () =>
    {
        var files = new TestScript();
        Stage.Persistent.After(0.5f, files.LoadAIcon);
        Stage.Persistent.After(0.5f, files.LoadABonus);
        return [files];
    });
    public static Node LongList() => new Panel
    {
        Picture = "ui/card-plain", Size = (640, 1000),
        Children = [new Node { Anchor = Anchor.Fill, Size = (-80, -80), Components = [new Starter(static () => [new TestMain()])] }],
    };

    /// <summary>The game's own, which otherwise come with its start.</summary>
    public static void AddTexts()
    {
        AppFacade.Instance.AddManager<ResourceManager>(ManagerName.ResourceManager);
        AppFacade.Instance.AddManager<LanguageManager>(ManagerName.LanguageManager);
    }

    /// <summary>They ask for texts and files as soon as they stand.</summary>
    private static Node Tool(Func<Component[]> make) => new Column { FitWidth = true, FitHeight = true, Components = [new Starter(make)] };

    private sealed class Starter(Func<Component[]> make) : Component
    {
        protected override void OnCreate()
        {
            AddTexts();
            foreach (var tool in make()) Node.AddComponent(tool);
        }
    }
}
