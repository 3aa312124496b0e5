namespace Quillet.Engine;

/// <summary>Where copied texts lie.</summary>
public interface IClipboard
{
    string Text { get; set; }
}

/// <summary>One of the game's own, where there is no window.</summary>
internal sealed class MemoryClipboard : IClipboard
{
    public string Text { get; set; } = "";
}
