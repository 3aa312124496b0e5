namespace Quillet.Engine;

/// <summary>
/// A group of assets, found by name. An asset is a file, or a template: a method that creates an object. The extension of a file may be left out, unless
/// it is needed to tell several files apart. Names are case-sensitive.
/// </summary>
public sealed class Bundle
{
    private readonly Dictionary<string, string> paths = [];
    private readonly Dictionary<string, Func<object>> templates;

    internal Bundle(string name, IReadOnlyList<string> files, Dictionary<string, Func<object>> templates)
    {
        Name = name;
        this.templates = templates;
        foreach (var file in files) paths.TryAdd(System.IO.Path.GetFileNameWithoutExtension(file), file);
        AssetNames = [.. paths.Keys.Union(templates.Keys)];
        // File names with their extensions are added after AssetNames was set, so that AssetNames lists each file only once.
        foreach (var file in files) paths.TryAdd(System.IO.Path.GetFileName(file), file);
    }

    public string Name { get; }

    /// <summary>The names of all assets, without the extensions of files.</summary>
    public IReadOnlyList<string> AssetNames { get; }

    public bool Has(string asset) => paths.ContainsKey(asset) || templates.ContainsKey(asset);

    /// <summary>Returns the path of the asset's file; null if there is none.</summary>
    public string? FindPath(string asset) => paths.GetValueOrDefault(asset);

    public string? ReadText(string asset) => FindPath(asset) is { } path ? File.ReadAllText(path) : null;
    public byte[]? ReadBytes(string asset) => FindPath(asset) is { } path ? File.ReadAllBytes(path) : null;

    public Func<object>? FindTemplate(string asset) => templates.GetValueOrDefault(asset);

    /// <summary>Creates a new object from the asset's template; null if there is none.</summary>
    public object? Create(string asset) => FindTemplate(asset)?.Invoke();
}
