using System.Runtime.CompilerServices;

namespace Quillet.Engine;

/// <summary>
/// Finds the game's assets. Each folder is a bundle of the files directly in it, and each file is also a bundle of its own. A bundle's name is its path
/// in lower case, without an extension. Code can add other assets to any bundle.
/// </summary>
public sealed class Bundles
{
    /// <summary>The methods that create assets, by the name of the bundle and then by the name of the asset.</summary>
    private readonly Dictionary<string, Dictionary<string, Func<object>>> templates = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>All bundles that were requested so far, by name; null for a bundle that doesn't exist.</summary>
    private readonly Dictionary<string, Bundle?> loaded = new(StringComparer.OrdinalIgnoreCase);

    private Task<Dictionary<string, List<string>>> listFilesTask;

    public Bundles(string root)
    {
        Root = Path.GetFullPath(root);
        listFilesTask = Task.Run(ListFiles);
    }

    /// <summary>The full path of the content folder.</summary>
    public string Root { get; }

    /// <summary>
    /// Finds the folder "content" next to the program or in the nearest folder above it. If there is none, the search starts again from the folder of
    /// this source file, for programs that were built outside the source tree.
    /// </summary>
    public static string FindRoot([CallerFilePath] string sourceFile = "") =>
        FindContentAbove(AppContext.BaseDirectory) ?? FindContentAbove(Path.GetDirectoryName(sourceFile))
        ?? throw new DirectoryNotFoundException($"There is no folder \"content\" in {AppContext.BaseDirectory} or above it");

    /// <summary>
    /// Returns a bundle, or null if there is none with this name. New and changed files are only found after <see cref="ClearCache"/>.
    /// </summary>
    public Bundle? Load(string name)
    {
        if (loaded.TryGetValue(name, out var bundle)) return bundle;
        var bundleFiles = listFilesTask.GetAwaiter().GetResult().GetValueOrDefault(name);
        var bundleTemplates = templates.GetValueOrDefault(name);
        var exists = bundleFiles is not null || bundleTemplates is not null;
        bundle = exists ? new Bundle(name.ToLowerInvariant(), bundleFiles ?? [], bundleTemplates ?? []) : null;
        loaded[name] = bundle;
        return bundle;
    }

    /// <summary>Adds an asset that isn't a file.</summary>
    /// <param name="template">Creates the asset, such as a tree of nodes. Called each time it is needed.</param>
    public void Register(string bundle, string asset, Func<object> template)
    {
        if (!templates.ContainsKey(bundle)) templates[bundle] = [];
        templates[bundle][asset] = template;
        loaded.Remove(bundle);
    }

    /// <summary>Clears the cache, so that new and changed files are found.</summary>
    public void ClearCache()
    {
        loaded.Clear();
        listFilesTask = Task.Run(ListFiles);
    }

    private static string? FindContentAbove(string? start)
    {
        // Only finds "content" in lower case, because some folders with source code are called "Content".
        var options = new EnumerationOptions { MatchCasing = MatchCasing.CaseSensitive };
        for (var folder = start; Directory.Exists(folder); folder = Path.GetDirectoryName(folder))
        {
            var content = Directory.EnumerateDirectories(folder, "content", options).FirstOrDefault();
            if (content is not null) return content;
        }
        return null;
    }

    /// <summary>
    /// Returns the files of each bundle, by the bundle's name. Only these files can be loaded, so a name such as "../secret" can't lead out of the
    /// content folder.
    /// </summary>
    private Dictionary<string, List<string>> ListFiles()
    {
        var bundles = new Dictionary<string, List<string>>(StringComparer.OrdinalIgnoreCase);
        foreach (var file in Directory.EnumerateFiles(Root, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var name = Path.ChangeExtension(Path.GetRelativePath(Root, file), null).Replace('\\', '/');
            Add(name, file);
            var folderLength = name.LastIndexOf('/');
            if (folderLength > 0) Add(name[..folderLength], file);
        }
        return bundles;

        void Add(string bundle, string file)
        {
            if (!bundles.ContainsKey(bundle)) bundles[bundle] = [];
            bundles[bundle].Add(file);
        }
    }
}
