/*
 * Keeps the code in the architecture document working: its C# blocks are compiled in memory with
 * Roslyn, loaded as an assembly and used by reflection, since their types are unknown to this
 * project. The endpoint is added to the local service before the button is created, pressed and
 * asked for its gift. Moving the clock then checks that the gift returns.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace Quillet.Tests;

/// <summary>Compiles and runs the example feature in docs/architecture.md, a weekly gift.</summary>
public sealed partial class DocumentationTests : GameTest
{
    /// <summary>
    /// Global usings hold for a whole compilation, so this text becomes a syntax tree of its own
    /// beside the blocks.
    /// </summary>
    private const string Usings = """
        global using System; global using System.Collections.Generic; global using System.Linq;
        global using Quillet.Engine; global using Quillet.Game; global using Quillet.Service; global using static Quillet.Game.Shortcuts;
        """;

    [Fact]
    public void ExampleFeatureGivesItsGiftOncePerWeek()
    {
        var feature = Assembly.Load(CompileExample());
        StartGame();
        GoOnline();
        feature.GetType("WeekGiftEndpoints")!.GetMethod("AddTo")!.Invoke(null, [LocalService]);
        var giftButton = Stage.World.Add((Node)feature.GetType("WeekGiftButton")!.GetMethod("Create")!.Invoke(null, null)!);
        var coins = Player.CurrencyData.CurrentBalance;
        PlayFrame();
        ((Button)giftButton.FindDeep("WeekGift")!).Press();
        PlayFor(1);
        var takeButton = (Button)CurrentDialog!.Node.FindDeep("Take")!;
        takeButton.Press();
        // The second press must not add another 50 coins.
        takeButton.Press();
        Assert.Equal(coins + 50, Player.CurrencyData.CurrentBalance);

        PlayUntil(static () => Toast.Instance?.currentAToast?.Text == "You took gift number 1");
        Assert.Null(giftButton.FindDeep("WeekGift"));
        // Eight days lead into a later week from whichever weekday the test runs.
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(8));
        PlayFrame();
        Assert.NotNull(giftButton.FindDeep("WeekGift"));
    }

    /// <summary>Compiles all C# blocks of the document to one assembly.</summary>
    private static byte[] CompileExample()
    {
        var document = File.ReadAllText(Path.Combine(Content.ContentTests.Root, "docs", "architecture.md"));
        var trees = CodeBlock().Matches(document)
            .Select(static block => CSharpSyntaxTree.ParseText(block.Groups[1].Value)).Prepend(CSharpSyntaxTree.ParseText(Usings));
        // The runtime gives the paths of its assemblies as one string, which is split into
        // references for the compiler.
        var libraries = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!)
            .Split(Path.PathSeparator).Select(static file => MetadataReference.CreateFromFile(file));
        using var assembly = new MemoryStream();
        var result = CSharpCompilation.Create("Feature", trees, libraries, new(OutputKind.DynamicallyLinkedLibrary)).Emit(assembly);
        Assert.Empty(result.Diagnostics.Where(static diagnostic => diagnostic.Severity == DiagnosticSeverity.Error));
        return assembly.ToArray();
    }

    /// <summary>
    /// Lazy matching ends a block at the nearest fence, and Singleline lets the dot cross line
    /// breaks.
    /// </summary>
    [GeneratedRegex("```csharp\n(.*?)```", RegexOptions.Singleline)]
    private static partial Regex CodeBlock();
}
