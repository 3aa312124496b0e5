namespace Quillet.Engine;

/// <summary>Finds pictures by name, and creates pictures from files or from memory.</summary>
public sealed class Pictures : IDisposable
{
    private readonly Dictionary<string, Picture> picturesByName = [];
    private readonly PictureList list = new(Path.Combine(Stage.Bundles.Root, "pictures.json"));

    public Pictures()
    {
        GlyphSheet = new GlyphSheet(Atlas);
        // While the window opens, the list of pictures and a font are read in the background.
        if (Stage.IsHeadless) return;
        Task.Run(() =>
        {
            list.Load();
            Font.Bold.Load();
        });
    }

    /// <summary>
    /// The error that occurred when the list of pictures was read; null if there was none. After an error, pictures have no borders and the default
    /// density.
    /// </summary>
    public Exception? ListError => list.Error;

    internal Atlas Atlas { get; } = new();
    internal GlyphSheet GlyphSheet { get; }
    internal PictureMemory Memory { get; } = new();

    public Picture this[string name]
    {
        get
        {
            if (!picturesByName.TryGetValue(name, out var picture))
            {
                picture = CreateFromName(name);
                picturesByName[name] = picture;
            }
            return picture;
        }
    }

    /// <summary>Returns a picture from any PNG or JPEG file, such as a downloaded one.</summary>
    public static Picture FromFile(string path) => new(path, path, density: 1);

    /// <summary>Whether a file is a PNG or JPEG picture, judging by its first bytes.</summary>
    public static bool IsPicture(string path)
    {
        try { return PictureFile.ReadSize(path) is { Width: > 0, Height: > 0 }; }
        catch (Exception error) when (error is IOException or InvalidDataException) { return false; }
    }

    /// <summary>Returns a picture from memory: rows from top to bottom, with four bytes per pixel.</summary>
    public static Picture Create(int width, int height, byte[] rgba, float density = 1) => new(new Pixels(width, height, rgba), density);

    /// <summary>Loads a picture that will be drawn soon. The work is spread over several frames, so that none of them takes long.</summary>
    public void ReadAhead(string name) => Memory.ReadAhead(this[name]);

    /// <summary>Releases the GPU memory of pictures that are no longer drawn. They are loaded again when they are needed.</summary>
    public void ReleaseUnused() => Memory.ReleaseUnused();

    public void Dispose()
    {
        Memory.ReleaseAll();
        Atlas.Dispose();
    }

    private Picture CreateFromName(string name)
    {
        var (density, borders) = list.Get(name);
        var folderEnd = name.LastIndexOf('/');
        var file = folderEnd > 0 ? Stage.Bundles.Load(name[..folderEnd])?.FindPath(name[(folderEnd + 1)..] + ".png") : null;
        return new Picture(name, file, density, borders);
    }
}
