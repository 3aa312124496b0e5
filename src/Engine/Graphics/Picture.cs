namespace Quillet.Engine;

/// <summary>
/// A picture by name ("ui/card"), by file or made at run time. It is only a handle: the graphics memory is filled
/// when it is first drawn and given back when nothing shows it any more.
/// </summary>
public sealed class Picture
{
    private readonly string? file;
    private readonly float density;
    private Pixels? made;
    private Task<Pixels[]>? decoding;
    private TextureUpload? upload;
    private (int Width, int Height)? pixelSize;
    private Atlas.Slot? slot;
    private bool broken;

    internal Picture(string name, string? file, float density, Borders borders = default)
    {
        (Name, this.file, this.density, Borders) = (name, file, density, borders);
    }

    internal Picture(Pixels pixels, float density)
    {
        (Name, made, this.density) = ("", pixels, density);
        pixelSize = (pixels.Width, pixels.Height);
    }

    public string Name { get; }

    /// <summary>How large it is when shown as it is, in canvas units.</summary>
    public Vec2 Size => new Vec2(PixelSize.Width, PixelSize.Height) / density;

    /// <summary>What keeps its shape when the picture is stretched, in canvas units.</summary>
    public Borders Borders { get; }

    internal (int Width, int Height) PixelSize => pixelSize ??= ReadSize();

    // Where it lies now. A picture of no texture draws nothing.
    internal uint Texture { get; private set; }
    internal Vec2 UvStart { get; private set; }
    /// <summary>From canvas units to fractions of the texture.</summary>
    internal Vec2 UvPerUnit { get; private set; }
    internal long LastDrawnFrame { get; private set; }

    public static implicit operator Picture(string name) => Stage.Pictures[name];

    /// <summary>Shows other pixels from now on; only for pictures made at run time, and of the same size.</summary>
    public void Update(byte[] rgba)
    {
        if (made is null || rgba.Length != made.Rgba.Length) throw new ArgumentException("Only a made picture takes new pixels, and as many as it has");
        made = new Pixels(made.Width, made.Height, rgba);
        decoding = null;
        if (slot is not null) Atlas.Fill(slot, made.Premultiplied());
        else if (Texture != 0) Textures.Fill(Texture, Textures.CreateMipmaps(made.Premultiplied()));
    }

    /// <summary>
    /// Called by whatever draws it, and false if it isn't in the graphics memory: then it is fetched, and the frame
    /// is walked through once more.
    /// </summary>
    internal bool TryUse()
    {
        LastDrawnFrame = Stage.Clock.Frame;
        if (Texture != 0) return true;
        if (!broken) Stage.Pictures.RequestLoad(this);
        return false;
    }

    /// <summary>Reads the pixels on another thread.</summary>
    internal Task Decode()
    {
        if (Texture != 0) return Task.CompletedTask;
        return decoding ??= Task.Run(Read);
    }

    private Pixels[] Read()
    {
        var pixels = (made ?? Pixels.Read(File)).Premultiplied();
        return Atlas.CanFit(pixels.Width, pixels.Height) ? [pixels] : Textures.CreateMipmaps(pixels);
    }

    internal void Release()
    {
        if (slot is not null) Atlas.Free(slot);
        else if (Texture != 0) Textures.Unload(Texture);
        (Texture, slot) = (0, null);
    }

    /// <summary>Goes on getting ready, a little in each frame. True when there is nothing left to do.</summary>
    internal bool ContinueLoading()
    {
        const int PixelsInAFrame = 250_000;
        if (Texture != 0 || broken || decoding is null) return true;
        if (!decoding.IsCompleted) return false;
        if (decoding.IsCompletedSuccessfully && decoding.Result is { Length: > 1 } levels && !(upload ??= new(levels)).Continue(PixelsInAFrame)) return false;
        Load();
        LastDrawnFrame = Stage.Clock.Frame;
        return true;
    }

    internal void Load()
    {
        try
        {
            var levels = decoding!.GetAwaiter().GetResult();
            var pixels = levels[0];
            pixelSize = (pixels.Width, pixels.Height);
            if (Atlas.CanFit(pixels.Width, pixels.Height))
            {
                slot = Stage.Pictures.Atlas.Add(pixels);
                (Texture, UvStart, UvPerUnit) = (slot.Texture, slot.UvStart, Vec2.One * (density / Atlas.PageSize));
            }
            else
            {
                upload ??= new(levels);
                upload.Continue();
                (Texture, UvStart, UvPerUnit) = (upload.Texture, Vec2.Zero, Vec2.One / Size);
            }
        }
        catch (Exception error) { Fail(error); }
        (decoding, upload) = (null, null);
    }

    private (int, int) ReadSize()
    {
        try { return Pixels.ReadSize(File); }
        catch (Exception error)
        {
            Fail(error);
            return (0, 0);
        }
    }

    private string File => file ?? throw new FileNotFoundException("there is no such file");

    private void Fail(Exception error)
    {
        if (!broken) Log.Error($"The picture '{Name}' can't be shown: {error.Message}");
        broken = true;
    }
}

/// <summary>How much of a picture keeps its shape at each side when it is stretched.</summary>
public readonly record struct Borders(float Left, float Top, float Right, float Bottom);
