using System.Reflection;
using System.Text.RegularExpressions;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace Quillet.Tests;

/// <summary>The small feature that the documentation shows works when it is pasted.</summary>
public sealed partial class DocumentationTests : GameTest
{
    private const string Usings = """
        global using System; global using System.Collections.Generic; global using System.Linq;
        global using Quillet.Engine; global using Quillet.Game; global using Quillet.Service; global using static Quillet.Game.Shortcuts;
        """;

    [Fact]
    public void TheSmallFeatureGivesItsGiftOnce()
    {
        var feature = Assembly.Load(Compile());
        StartGame();
        GoOnline();
        feature.GetType("WeekGiftEndpoints")!.GetMethod("AddTo")!.Invoke(null, [ServiceConnection.LocalService!]);
        var door = Stage.World.Add((Node)feature.GetType("WeekGiftDoor")!.GetMethod("Make")!.Invoke(null, null)!);
        var coins = AppFacade.Instance.GetDataManager.CurrencyData.CurrentBalance;
        PlayFrame();
        ((Button)door.FindDeep("WeekGift")!).Press();
        PlayFor(1);
        var take = (Button)DialogController.instance!.current!.Node.FindDeep("Take")!;
        take.Press();
        take.Press();
        Assert.Equal(coins + 50, AppFacade.Instance.GetDataManager.CurrencyData.CurrentBalance);
        PlayUntil(static () => Toast.instance?.currentAToast?.msg == "You took gift number 1");
        Assert.Null(door.FindDeep("WeekGift"));
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(8));
        PlayFrame();
        Assert.NotNull(door.FindDeep("WeekGift"));
    }

    private static byte[] Compile()
    {
        var text = File.ReadAllText(Path.Combine(Content.ContentTests.Root, "docs", "architecture.md"));
        var trees = CodeBlock().Matches(text)
            .Select(static block => CSharpSyntaxTree.ParseText(block.Groups[1].Value)).Prepend(CSharpSyntaxTree.ParseText(Usings));
        var libraries = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!)
            .Split(Path.PathSeparator).Select(static file => MetadataReference.CreateFromFile(file));
        using var program = new MemoryStream();
        var result = CSharpCompilation.Create("Feature", trees, libraries, new(OutputKind.DynamicallyLinkedLibrary)).Emit(program);
        Assert.Empty(result.Diagnostics.Where(static problem => problem.Severity == DiagnosticSeverity.Error));
        return program.ToArray();
    }

    [GeneratedRegex("```csharp\n(.*?)```", RegexOptions.Singleline)]
    private static partial Regex CodeBlock();
}
