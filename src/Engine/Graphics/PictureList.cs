using System.Text.Json;

namespace Quillet.Engine;

/// <summary>
/// The densities and borders of pictures, by the picture's name. PNG files can't contain them, so they are in a list, the file pictures.json. Pictures
/// that aren't in the list have no borders and the default density.
/// </summary>
internal sealed class PictureList
{
    private readonly Lazy<Dictionary<string, (float Density, Borders Borders)>> entries;
    private Exception? error;

    public PictureList(string file) => entries = new(() => Read(file));

    /// <summary>The error that occurred when the list was read; null if there was none. All pictures then count as missing in the list.</summary>
    public Exception? Error
    {
        get
        {
            Load();
            return error;
        }
    }

    /// <summary>Reads the list, unless that has been done.</summary>
    public void Load() => _ = entries.Value;

    public (float Density, Borders Borders) Get(string name)
    {
        if (entries.Value.TryGetValue(name, out var entry)) return entry;
        var isHighDensityFolder = name.StartsWith("ui/") || name.StartsWith("icons/") || name.StartsWith("things/");
        return (isHighDensityFolder ? 2 : 1, default);
    }

    private Dictionary<string, (float, Borders)> Read(string file)
    {
        var result = new Dictionary<string, (float, Borders)>();
        if (!File.Exists(file)) return result;
        using var json = Parse(file);
        if (json is null) return result;
        foreach (var entry in json.RootElement.EnumerateObject())
        {
            var density = entry.Value.TryGetProperty("density", out var densityJson) ? densityJson.GetSingle() : 1;
            var borders = entry.Value.TryGetProperty("border", out var widths) ? ReadBorders(widths, density) : default;
            result[entry.Name] = (density, borders);
        }
        return result;
    }

    /// <param name="widths">In pixels: left, top, right and bottom.</param>
    private static Borders ReadBorders(JsonElement widths, float density) =>
        new(widths[0].GetSingle() / density, widths[1].GetSingle() / density, widths[2].GetSingle() / density, widths[3].GetSingle() / density);

    private JsonDocument? Parse(string file)
    {
        try { return JsonDocument.Parse(File.ReadAllBytes(file)); }
        catch (Exception exception) when (exception is JsonException or IOException)
        {
            error = exception;
            Log.Error($"The list of pictures can't be read: {exception.Message}", exception);
            return null;
        }
    }
}
