using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The system's clipboard.</summary>
internal sealed class WindowClipboard : IClipboard
{
    public string Text
    {
        // Raylib returns null if the clipboard is empty or holds a picture.
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }
}
