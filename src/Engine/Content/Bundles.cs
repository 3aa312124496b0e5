using System.Runtime.CompilerServices;

namespace Quillet.Engine;

/// <summary>
/// Finds what the game ships besides code. A bundle is a file or a folder below the content root, named by its path in
/// lower case and without ending; it holds one asset or one for each file. Templates written in code stand among them.
/// </summary>
public sealed class Bundles
{
    private readonly Dictionary<string, Dictionary<string, Func<object>>> templates = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, Bundle?> loaded = new(StringComparer.OrdinalIgnoreCase);
    private Task<Dictionary<string, List<string>>> files;

    public Bundles(string root)
    {
        Root = Path.GetFullPath(root);
        files = Task.Run(List);
    }

    public string Root { get; }

    /// <summary>
    /// The folder "content" beside the program, or else the nearest one above it. A program that was built outside its
    /// source tree finds the one of that tree.
    /// </summary>
    public static string FindRoot([CallerFilePath] string source = "")
    {
        // In this very case: a source folder may be called "Content".
        var exactly = new EnumerationOptions { MatchCasing = MatchCasing.CaseSensitive };
        foreach (var start in new[] { AppContext.BaseDirectory, Path.GetDirectoryName(source) })
            for (var at = start; Directory.Exists(at); at = Path.GetDirectoryName(at))
                if (Directory.EnumerateDirectories(at, "content", exactly).FirstOrDefault() is { } root) return root;
        throw new DirectoryNotFoundException($"There is no folder \"content\" in {AppContext.BaseDirectory} or above it");
    }

    /// <summary>The same bundle, or the same nothing, each time until <see cref="Release"/>.</summary>
    public Bundle? Load(string name)
    {
        if (loaded.TryGetValue(name, out var bundle)) return bundle;
        var found = files.GetAwaiter().GetResult().GetValueOrDefault(name);
        var made = templates.GetValueOrDefault(name);
        return loaded[name] = found is null && made is null ? null : new Bundle(name.ToLowerInvariant(), found ?? [], made ?? []);
    }

    /// <summary>Adds a method that makes the asset, such as a tree of nodes, anew each time.</summary>
    public void Register(string bundle, string asset, Func<object> template)
    {
        if (!templates.TryGetValue(bundle, out var made)) templates[bundle] = made = [];
        made[asset] = template;
        loaded.Remove(bundle);
    }

    /// <summary>Forgets what was loaded and what was missing.</summary>
    public void Release()
    {
        loaded.Clear();
        files = Task.Run(List);
    }

    /// <summary>The files of each bundle. Whatever isn't listed here can't be reached, however a name is spelled.</summary>
    private Dictionary<string, List<string>> List()
    {
        var bundles = new Dictionary<string, List<string>>(StringComparer.OrdinalIgnoreCase);
        foreach (var file in Directory.EnumerateFiles(Root, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var name = Path.ChangeExtension(Path.GetRelativePath(Root, file), null).Replace('\\', '/');
            Add(name, file);
            if (name.LastIndexOf('/') is > 0 and var end) Add(name[..end], file);
        }
        return bundles;

        void Add(string bundle, string file)
        {
            if (!bundles.TryGetValue(bundle, out var listed)) bundles[bundle] = listed = [];
            listed.Add(file);
        }
    }
}
