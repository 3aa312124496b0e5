namespace Quillet.Engine;

/// <summary>Loads pictures into GPU memory when they are drawn, or a little earlier, and releases pictures that are no longer drawn.</summary>
internal sealed class PictureMemory
{
    /// <summary>A picture that was drawn within this many frames isn't released by <see cref="ReleaseUnused"/>.</summary>
    private const int RecentFrames = 60;

    /// <summary>
    /// The number of frames between two sweeps. A sweep releases the GPU memory of all pictures that weren't drawn since the previous sweep.
    /// </summary>
    private const int FramesBetweenSweeps = 3600;

    /// <summary>Pictures that are in GPU memory.</summary>
    private readonly List<Picture> loaded = [];

    /// <summary>Pictures that the current frame needs, but that aren't loaded yet.</summary>
    private readonly List<Picture> requested = [];

    /// <summary>Pictures that will be drawn soon, and are loaded a little in each frame.</summary>
    private readonly Queue<Picture> upcoming = [];

    private long lastSweepFrame;

    /// <summary>Starts to load a picture that the current frame needs.</summary>
    public void Request(Picture picture)
    {
        if (requested.Contains(picture)) return;
        requested.Add(picture);
        picture.StartDecoding();
    }

    /// <summary>Waits until all pictures that this frame needs are loaded. Returns false if there were none to load.</summary>
    public bool LoadRequested()
    {
        if (requested.Count == 0) return false;
        foreach (var picture in requested) picture.FinishLoading();
        loaded.AddRange(requested);
        requested.Clear();
        return true;
    }

    /// <summary>Loads a picture that will be drawn soon, spread over the next frames.</summary>
    public void ReadAhead(Picture picture)
    {
        if (!upcoming.Contains(picture)) upcoming.Enqueue(picture);
    }

    /// <summary>
    /// Continues to load the pictures that will be drawn soon. Must be called after each frame that is drawn. Decoding also starts here and not
    /// earlier, so that these pictures take up no memory while nothing is drawn.
    /// </summary>
    public void Update()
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

    public void ReleaseUnused() => ReleaseUndrawn(RecentFrames);

    public void ReleaseAll()
    {
        foreach (var picture in loaded) picture.Release();
        loaded.Clear();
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
}
