using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The computer's clipboard.</summary>
internal sealed class WindowClipboard : IClipboard
{
    public string Text
    {
        // It has none when it is empty or holds a picture.
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }
}
