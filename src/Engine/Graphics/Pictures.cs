namespace Quillet.Engine;

/// <summary>All pictures by name, and the graphics memory they take.</summary>
public sealed class Pictures : IDisposable
{
    private readonly Dictionary<string, Picture> known = [];

    public Picture this[string name]
    {
        get
        {
            if (!known.TryGetValue(name, out var picture)) known[name] = picture = new Picture(name);
            return picture;
        }
    }

    /// <summary>Gives back the memory of pictures that nothing shows any more.</summary>
    public void ReleaseUnused() { }
    public void Dispose() { }
}
