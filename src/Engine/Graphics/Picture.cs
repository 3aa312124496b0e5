namespace Quillet.Engine;

/// <summary>
/// A picture from a file, or one that was made at run time. It only takes up GPU memory from when it is first drawn until it hasn't been drawn for a
/// while.
/// </summary>
public sealed class Picture
{
    /// <summary>The path of the picture's file. Null if the picture was made at run time, or if its file doesn't exist.</summary>
    private readonly string? file;

    /// <summary>The number of the picture's pixels per canvas unit.</summary>
    private readonly float density;

    /// <summary>The pixels of a picture that was made at run time; null for one that is read from a file.</summary>
    private Pixels? source;

    /// <summary>
    /// Decodes the picture in the background. The result is the picture with its mipmap levels, or only the picture if it goes into the atlas.
    /// </summary>
    private Task<Pixels[]>? decoding;

    /// <summary>Uploads a picture that is too large for the atlas.</summary>
    private TextureUpload? upload;

    private (int Width, int Height)? pixelSize;

    /// <summary>The picture's place in the atlas; null for a picture with a texture of its own.</summary>
    private Atlas.Slot? slot;

    private bool hasFailed;

    internal Picture(string name, string? file, float density, Borders borders = default)
    {
        Name = name;
        this.file = file;
        this.density = density;
        Borders = borders;
    }

    internal Picture(Pixels pixels, float density)
    {
        Name = "";
        source = pixels;
        this.density = density;
        pixelSize = (pixels.Width, pixels.Height);
    }

    public string Name { get; }

    /// <summary>The picture's natural size in canvas units.</summary>
    public Vec2 Size => new Vec2(PixelSize.Width, PixelSize.Height) / density;

    /// <summary>The widths of the borders that keep their shape when the picture is stretched, in canvas units.</summary>
    public Borders Borders { get; }

    internal (int Width, int Height) PixelSize => pixelSize ??= ReadSize();

    private string ExistingFile => file ?? throw new FileNotFoundException("there is no such file");

    /// <summary>The texture that contains the picture; 0 while the picture isn't in GPU memory.</summary>
    internal uint Texture { get; private set; }

    /// <summary>The picture's upper left corner in the texture.</summary>
    internal Vec2 UvStart { get; private set; }

    /// <summary>The size of one canvas unit in the texture, as a share of the texture's size.</summary>
    internal Vec2 UvPerUnit { get; private set; }

    internal long LastDrawnFrame { get; private set; }

    public static implicit operator Picture(string name) => Stage.Pictures[name];

    /// <summary>Replaces the pixels of a picture that was made at run time. The size must stay the same.</summary>
    public void SetPixels(byte[] rgba)
    {
        if (source is null || rgba.Length != source.Rgba.Length)
            throw new ArgumentException("Only a picture made at run time can be updated, and its size can't change");
        source = new Pixels(source.Width, source.Height, rgba);
        decoding = null;
        if (slot is not null) Atlas.Upload(slot, source.Premultiplied());
        else if (Texture != 0) Textures.Upload(Texture, Textures.CreateMipmaps(source.Premultiplied()));
    }

    /// <summary>
    /// Prepares the picture for drawing. Returns false if it isn't in GPU memory yet. In this case, it is loaded and the whole frame is drawn again.
    /// </summary>
    internal bool TryPrepare()
    {
        LastDrawnFrame = Stage.Clock.Frame;
        if (Texture != 0) return true;
        if (!hasFailed) Stage.Pictures.Memory.Request(this);
        return false;
    }

    /// <summary>Starts to decode the picture on another thread, unless that has been done.</summary>
    internal void StartDecoding()
    {
        if (Texture == 0) decoding ??= Task.Run(ReadMipmaps);
    }

    private Pixels[] ReadMipmaps()
    {
        var pixels = (source ?? PictureFile.Read(ExistingFile)).Premultiplied();
        return Atlas.CanFit(pixels.Width, pixels.Height) ? [pixels] : Textures.CreateMipmaps(pixels);
    }

    /// <summary>Releases the GPU memory. The picture is loaded again when it is drawn the next time.</summary>
    internal void Release()
    {
        if (slot is not null) Atlas.Release(slot);
        else if (Texture != 0) Textures.Unload(Texture);
        Texture = 0;
        slot = null;
    }

    /// <summary>Uploads the next part of the picture. Returns true when there is nothing left to do.</summary>
    internal bool ContinueLoading()
    {
        const int MaxPixelsPerFrame = 250_000;
        if (Texture != 0 || hasFailed || decoding is null) return true;
        if (!decoding.IsCompleted) return false;
        if (decoding.IsCompletedSuccessfully && decoding.Result is { Length: > 1 } mipmaps)
        {
            upload ??= new(mipmaps);
            if (!upload.Continue(MaxPixelsPerFrame)) return false;
        }
        FinishLoading();
        LastDrawnFrame = Stage.Clock.Frame;
        return true;
    }

    /// <summary>Waits until the picture is decoded, and uploads the rest of it.</summary>
    internal void FinishLoading()
    {
        try
        {
            var mipmaps = decoding!.GetAwaiter().GetResult();
            var pixels = mipmaps[0];
            pixelSize = (pixels.Width, pixels.Height);
            if (Atlas.CanFit(pixels.Width, pixels.Height)) AddToAtlas(pixels);
            else FinishUpload(mipmaps);
        }
        catch (Exception error) { Fail(error); }
        decoding = null;
        upload = null;
    }

    private void AddToAtlas(Pixels pixels)
    {
        slot = Stage.Pictures.Atlas.Add(pixels);
        Texture = slot.Texture;
        UvStart = slot.UvStart;
        UvPerUnit = Vec2.One * (density / Atlas.PageSize);
    }

    private void FinishUpload(Pixels[] mipmaps)
    {
        upload ??= new(mipmaps);
        upload.Continue();
        Texture = upload.Texture;
        UvStart = Vec2.Zero;
        UvPerUnit = Vec2.One / Size;
    }

    private (int, int) ReadSize()
    {
        try { return PictureFile.ReadSize(ExistingFile); }
        catch (Exception error)
        {
            Fail(error);
            return (0, 0);
        }
    }

    /// <summary>Logs why the picture can't be shown, but only once. The picture isn't loaded again, so nothing is drawn for it.</summary>
    private void Fail(Exception error)
    {
        if (!hasFailed) Log.Error($"The picture '{Name}' can't be shown: {error.Message}");
        hasFailed = true;
    }
}

/// <summary>Widths of the borders that keep their shape when a picture is stretched.</summary>
public readonly record struct Borders(float Left, float Top, float Right, float Bottom);
