namespace Quillet.Engine;

/// <summary>Where text is copied to and pasted from.</summary>
public interface IClipboard
{
    string Text { get; set; }
}

/// <summary>A clipboard within the game, for when there is no window that gives access to the system's.</summary>
internal sealed class MemoryClipboard : IClipboard
{
    public string Text { get; set; } = "";
}
