using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Reads the keyboard from Raylib once per frame and reports it to <see cref="Input"/>.</summary>
internal static class Keyboard
{
    /// <summary>All keys that the game knows. They have the same names in both enums.</summary>
    private static readonly (Key Key, KeyboardKey Raylib)[] Keys =
    [
        .. Enum.GetValues<Key>()
            .Where(static key => key is not Key.None)
            .Select(static key => (key, Enum.Parse<KeyboardKey>($"{key}"))),
    ];

    /// <summary>Whether each of the keys was down in the last frame.</summary>
    private static readonly bool[] WasDown = new bool[Keys.Length];

    public static KeyboardKey ToRaylib(Key key) => Array.Find(Keys, pair => pair.Key == key).Raylib;

    /// <summary>Reports all key presses, releases and typed characters since the last frame.</summary>
    public static void ReportTo(Input input)
    {
        ReportPressedKeys(input);
        ReportChangedKeys(input);
        // Some typed characters belong to no pressed key. They are still in the queue, and are reported here.
        while (TryReportCharacter(input)) { }
    }

    /// <summary>
    /// Reports the keys that were pressed since the last frame; after a slow frame, there may be several. Raylib has a separate queue for typed
    /// characters. Each character is reported right after its key, so that an Enter or Backspace between two letters stays there.
    /// </summary>
    private static void ReportPressedKeys(Input input)
    {
        for (var pressed = GetPressedKey(); pressed != KeyboardKey.Null; pressed = GetPressedKey())
        {
            var index = Array.FindIndex(Keys, pair => pair.Raylib == pressed);
            if (index >= 0)
            {
                input.KeyDown(Keys[index].Key);
                WasDown[index] = true;
            }
            if (TypesCharacter(pressed)) TryReportCharacter(input);
        }
    }

    /// <summary>Reports keys that repeat while they are held, and keys that were released.</summary>
    private static void ReportChangedKeys(Input input)
    {
        for (var i = 0; i < Keys.Length; i++)
        {
            var (key, raylibKey) = Keys[i];
            var isDown = (bool)Raylib.IsKeyDown(raylibKey);
            if (isDown && (!WasDown[i] || Raylib.IsKeyPressedRepeat(raylibKey))) input.KeyDown(key);
            else if (!isDown && WasDown[i]) input.KeyUp(key);
            WasDown[i] = isDown;
        }
    }

    private static KeyboardKey GetPressedKey() => (KeyboardKey)Raylib.GetKeyPressed();

    /// <summary>Whether a key usually types a character.</summary>
    private static bool TypesCharacter(KeyboardKey key) =>
        key is (>= KeyboardKey.Space and < KeyboardKey.Escape) or (>= KeyboardKey.Kp0 and < KeyboardKey.KpEnter);

    /// <summary>Reports the next character in Raylib's queue. Returns false if there is none.</summary>
    private static bool TryReportCharacter(Input input)
    {
        var character = Raylib.GetCharPressed();
        if (character == 0) return false;
        input.Type(char.ConvertFromUtf32(character));
        return true;
    }
}
