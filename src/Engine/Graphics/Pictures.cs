using System.Text.Json;

namespace Quillet.Engine;

/// <summary>All pictures by name, and the graphics memory they take.</summary>
public sealed class Pictures : IDisposable
{
    /// <summary>Pictures that were drawn in this many frames stay when memory is given back.</summary>
    private const int FreshFrames = 60;
    /// <summary>How often, in frames, the memory of what nothing showed since then is given back unasked.</summary>
    private const int SweepFrames = 3600;

    private readonly Dictionary<string, Picture> known = [];
    private readonly List<Picture> loaded = [];
    private readonly List<Picture> wanted = [];
    private readonly Queue<Picture> soon = [];
    private readonly Lazy<Dictionary<string, (float Density, Borders Borders)>> facts;
    private Exception? fault;
    private long sweptIn;

    public Pictures()
    {
        GlyphSheet = new GlyphSheet(Atlas);
        var file = Path.Combine(Stage.Bundles.Root, "pictures.json");
        facts = new(() => ReadFacts(file));
        // While the window opens.
        if (!Stage.Headless) Task.Run(() => (facts.Value, Font.Bold.Glyphs));
    }

    /// <summary>Why the list of pictures couldn't be read; they are shown all the same, if not in their best form.</summary>
    public Exception? ListError
    {
        get
        {
            _ = facts.Value;
            return fault;
        }
    }

    internal Atlas Atlas { get; } = new();
    internal GlyphSheet GlyphSheet { get; }

    public Picture this[string name]
    {
        get
        {
            if (!known.TryGetValue(name, out var picture)) known[name] = picture = Find(name);
            return picture;
        }
    }

    /// <summary>A picture from a PNG or JPEG file anywhere, a downloaded one for instance.</summary>
    public static Picture FromFile(string path) => new(path, path, density: 1);

    /// <summary>Whether the file begins as a picture does that can be shown.</summary>
    public static bool IsPicture(string path)
    {
        try { return Pixels.ReadSize(path) is { Width: > 0, Height: > 0 }; }
        catch (Exception error) when (error is IOException or InvalidDataException) { return false; }
    }

    /// <summary>A picture from memory: rows from the top, four bytes a pixel.</summary>
    public static Picture Create(int width, int height, byte[] rgba, float density = 1) => new(new Pixels(width, height, rgba), density);

    /// <summary>Reads pictures ahead, away from the main thread, so that a screen full of them opens without a hitch.</summary>
    public Task Preload(params IEnumerable<string> names) =>
        Stage.Headless ? Task.CompletedTask : Task.WhenAll(names.Select(name => this[name].Decode()).ToArray());

    /// <summary>Makes a picture ready that will be shown soon, a little in each frame, so that none of them takes long.</summary>
    public void ReadAhead(string name)
    {
        if (!soon.Contains(this[name])) soon.Enqueue(this[name]);
    }

    /// <summary>Gives back the memory of pictures that nothing shows any more. Drawn again, they come back by themselves.</summary>
    public void ReleaseUnused() => Release(FreshFrames);

    public void Dispose()
    {
        foreach (var picture in loaded) picture.Release();
        loaded.Clear();
        Atlas.Dispose();
    }

    /// <summary>Begins to read a picture that is to be drawn in this frame.</summary>
    internal void RequestLoad(Picture picture)
    {
        if (wanted.Contains(picture)) return;
        wanted.Add(picture);
        picture.Decode();
    }

    /// <summary>Waits for all that is wanted; all processors read at it together. False if nothing was.</summary>
    internal bool LoadRequested()
    {
        if (wanted.Count == 0) return false;
        foreach (var picture in wanted) picture.Load();
        loaded.AddRange(wanted);
        wanted.Clear();
        return true;
    }

    /// <summary>In each frame that is drawn. Where none is, nobody would take what was read.</summary>
    internal void Update()
    {
        foreach (var picture in soon) picture.Decode();
        if (soon.TryPeek(out var next) && next.ContinueLoading())
        {
            soon.Dequeue();
            if (!loaded.Contains(next)) loaded.Add(next);
        }
        if (Stage.Clock.Frame - sweptIn < SweepFrames) return;
        sweptIn = Stage.Clock.Frame;
        Release(SweepFrames);
    }

    private void Release(int frames)
    {
        for (var i = loaded.Count - 1; i >= 0; i--)
        {
            if (Stage.Clock.Frame - loaded[i].LastDrawnFrame <= frames) continue;
            loaded[i].Release();
            loaded.RemoveAt(i);
        }
    }

    private Picture Find(string name)
    {
        var (density, borders) = facts.Value.GetValueOrDefault(name,
            (name.StartsWith("ui/") || name.StartsWith("icons/") || name.StartsWith("things/") ? 2 : 1, default));
        var end = name.LastIndexOf('/');
        var file = end > 0 ? Stage.Bundles.Load(name[..end])?.FindPath(name[(end + 1)..] + ".png") : null;
        return new Picture(name, file, density, borders);
    }

    private JsonDocument? Parse(string file)
    {
        try { return JsonDocument.Parse(File.ReadAllBytes(file)); }
        catch (Exception error) when (error is JsonException or IOException)
        {
            Log.Error($"The list of pictures can't be read: {error.Message}", fault = error);
            return null;
        }
    }

    /// <summary>What a PNG file can't say about itself.</summary>
    private Dictionary<string, (float, Borders)> ReadFacts(string file)
    {
        var facts = new Dictionary<string, (float, Borders)>();
        if (!File.Exists(file)) return facts;
        using var json = Parse(file);
        if (json is null) return facts;
        foreach (var entry in json.RootElement.EnumerateObject())
        {
            var density = entry.Value.TryGetProperty("density", out var d) ? d.GetSingle() : 1;
            var borders = entry.Value.TryGetProperty("border", out var b)
                ? new Borders(b[0].GetSingle() / density, b[1].GetSingle() / density, b[2].GetSingle() / density, b[3].GetSingle() / density)
                : default;
            facts[entry.Name] = (density, borders);
        }
        return facts;
    }
}
