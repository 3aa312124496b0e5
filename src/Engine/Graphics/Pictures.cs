namespace Quillet.Engine;

/// <summary>Finds pictures by name, loads them and releases their GPU memory.</summary>
public sealed class Pictures : IDisposable
{
    /// <summary>A picture that was drawn within this many frames isn't released by <see cref="ReleaseUnused"/>.</summary>
    private const int RecentFrames = 60;

    /// <summary>
    /// The number of frames between two sweeps. A sweep releases the GPU memory of all pictures that weren't drawn since the previous sweep.
    /// </summary>
    private const int FramesBetweenSweeps = 3600;

    private readonly Dictionary<string, Picture> picturesByName = [];

    /// <summary>Pictures that are in GPU memory.</summary>
    private readonly List<Picture> loaded = [];

    /// <summary>Pictures that the current frame needs, but that aren't loaded yet.</summary>
    private readonly List<Picture> requested = [];

    /// <summary>Pictures that will be drawn soon, and are loaded a little in each frame.</summary>
    private readonly Queue<Picture> upcoming = [];

    private readonly PictureList list = new(Path.Combine(Stage.Bundles.Root, "pictures.json"));
    private long lastSweepFrame;

    public Pictures()
    {
        GlyphSheet = new GlyphSheet(Atlas);
        // While the window opens, the list of pictures and a font are read in the background.
        if (Stage.IsHeadless) return;
        Task.Run(() =>
        {
            list.Load();
            return Font.Bold.Glyphs;
        });
    }

    /// <summary>
    /// The error that occurred when the list of pictures was read; null if there was none. After an error, pictures have no borders and the default
    /// density.
    /// </summary>
    public Exception? ListError => list.Error;

    internal Atlas Atlas { get; } = new();
    internal GlyphSheet GlyphSheet { get; }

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
    public void ReadAhead(string name)
    {
        if (!upcoming.Contains(this[name])) upcoming.Enqueue(this[name]);
    }

    /// <summary>Releases the GPU memory of pictures that are no longer drawn. They are loaded again when they are needed.</summary>
    public void ReleaseUnused() => ReleaseUndrawn(RecentFrames);

    public void Dispose()
    {
        foreach (var picture in loaded) picture.Release();
        loaded.Clear();
        Atlas.Dispose();
    }

    /// <summary>Starts to load a picture that the current frame needs.</summary>
    internal void RequestLoad(Picture picture)
    {
        if (requested.Contains(picture)) return;
        requested.Add(picture);
        picture.StartDecoding();
    }

    /// <summary>Waits until all pictures that this frame needs are loaded. Returns false if there were none to load.</summary>
    internal bool LoadRequested()
    {
        if (requested.Count == 0) return false;
        foreach (var picture in requested) picture.FinishLoading();
        loaded.AddRange(requested);
        requested.Clear();
        return true;
    }

    /// <summary>
    /// Continues to load the pictures that will be drawn soon. Must be called after each frame that is drawn. Decoding also starts here and not
    /// earlier, so that these pictures take up no memory while nothing is drawn.
    /// </summary>
    internal void Update()
    {
        foreach (var picture in upcoming) picture.StartDecoding();
        if (upcoming.TryPeek(out var next) && next.ContinueLoading())
        {
            upcoming.Dequeue();
            if (!loaded.Contains(next)) loaded.Add(next);
        }
        if (Stage.Clock.Frame - lastSweepFrame < FramesBetweenSweeps) return;
        lastSweepFrame = Stage.Clock.Frame;
        ReleaseUndrawn(FramesBetweenSweeps);
    }

    private void ReleaseUndrawn(int frames)
    {
        for (var i = loaded.Count - 1; i >= 0; i--)
        {
            if (Stage.Clock.Frame - loaded[i].LastDrawnFrame <= frames) continue;
            loaded[i].Release();
            loaded.RemoveAt(i);
        }
    }

    private Picture CreateFromName(string name)
    {
        var (density, borders) = list.Get(name);
        var folderEnd = name.LastIndexOf('/');
        var file = folderEnd > 0 ? Stage.Bundles.Load(name[..folderEnd])?.FindPath(name[(folderEnd + 1)..] + ".png") : null;
        return new Picture(name, file, density, borders);
    }
}
