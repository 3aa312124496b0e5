/*
 * Searches the game's source for calls to the event dispatcher and fails if one event name is used
 * with different argument types. FindUses parses the source files, compiles them in memory and
 * yields the event's name, the type arguments and the place of each call. The test groups these by
 * name and reports each conflict with all its places.
 */
using System.Runtime.CompilerServices;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Quillet.Tests;

/// <summary>
/// An event must be raised with the same argument types that its listeners expect. Otherwise raising it throws an exception,
/// and this test finds such places without running them.
/// </summary>
public class EventTypesTests
{
    /// <summary>
    /// Parsing the files one by one leaves out the global usings that they rely on. Without these,
    /// calls wouldn't resolve and would be skipped silently.
    /// </summary>
    private const string Usings = """
        global using System; global using System.Collections.Generic; global using System.IO; global using System.Linq;
        global using System.Net.Http; global using System.Threading; global using System.Threading.Tasks; global using Quillet.Engine;
        global using static Quillet.Game.Shortcuts;
        """;

    [Fact]
    public void SendersAndListenersAgreeOnArguments()
    {
        var uses = FindUses().ToList();
        // If the source weren't found or its symbols didn't resolve, there would be no uses and
        // thus no conflicts. This keeps the test from passing for that reason.
        Assert.True(uses.Count > 50);
        var conflicts = uses.GroupBy(static use => use.Event)
            .Where(static sameEvent => sameEvent.Select(static use => use.Arguments).Distinct().Count() > 1);
        Assert.Empty(conflicts.Select(static conflict =>
        {
            var places = conflict.Select(static use => $"({use.Arguments}) at {use.Place}");
            return $"{conflict.Key}: {string.Join(", ", places)}";
        }));
    }

    /// <summary>Compiles the game's source, and returns all calls that raise an event or change its listeners.</summary>
    private static IEnumerable<(string Event, string Arguments, string Place)> FindUses([CallerFilePath] string testFile = "")
    {
        // The compiler fills in the path of this test file, so the source must still be where it
        // was when the test was built.
        var source = Path.Combine(Path.GetDirectoryName(testFile)!, "../../src/Game");
        var trees = Directory.GetFiles(source, "*.cs", SearchOption.AllDirectories)
            .Select(static file => CSharpSyntaxTree.ParseText(File.ReadAllText(file), path: Path.GetFileName(file))).ToList();
        // References the assemblies of the running test process, except the game's own, whose
        // types would otherwise exist twice: in the library and in the source.
        var libraries = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Where(static file => Path.GetFileName(file) != "Quillet.Game.dll").Select(static file => MetadataReference.CreateFromFile(file));
        var compilation = CSharpCompilation.Create("Events", [CSharpSyntaxTree.ParseText(Usings), .. trees], libraries);
        foreach (var tree in trees)
        {
            var model = compilation.GetSemanticModel(tree);
            // The method's name is compared first, then its symbol must belong to the dispatcher.
            // Constants count as event names like literals do, but a name that is computed at run
            // time is skipped.
            foreach (var call in tree.GetRoot().DescendantNodes().OfType<InvocationExpressionSyntax>())
                if (call.Expression is MemberAccessExpressionSyntax { Name.Identifier.Text: "TriggerEvent" or "AddEventListener" or "RemoveEventListener" }
                    && model.GetSymbolInfo(call).Symbol is IMethodSymbol { ContainingType.Name: nameof(EventDispatcher) } method
                    && model.GetConstantValue(call.ArgumentList.Arguments[0].Expression) is { Value: string name })
                {
                    // Roslyn counts lines from 0, editors from 1.
                    var line = call.GetLocation().GetLineSpan().StartLinePosition.Line + 1;
                    yield return (name, string.Join(", ", method.TypeArguments), $"{tree.FilePath}:{line}");
                }
        }
    }
}
