namespace Quillet.Engine;

/// <summary>
/// Assets that are loaded together, found by their names, in which case counts. Where files differ only in their ending,
/// the name may be given with it.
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
        foreach (var file in files) paths.TryAdd(System.IO.Path.GetFileName(file), file);
    }

    public string Name { get; }
    public IReadOnlyList<string> AssetNames { get; }

    public bool Has(string asset) => paths.ContainsKey(asset) || templates.ContainsKey(asset);

    /// <summary>Where the asset's file lies.</summary>
    public string? FindPath(string asset) => paths.GetValueOrDefault(asset);
    public string? ReadText(string asset) => FindPath(asset) is { } path ? File.ReadAllText(path) : null;
    public byte[]? ReadBytes(string asset) => FindPath(asset) is { } path ? File.ReadAllBytes(path) : null;

    public Func<object>? Template(string asset) => templates.GetValueOrDefault(asset);
    /// <summary>A new one, made by the asset's template.</summary>
    public object? Create(string asset) => Template(asset)?.Invoke();
}
