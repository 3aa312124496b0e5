using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The keys of the keyboard, as the window tells them.</summary>
internal static class Keyboard
{
    // Each has the same name on both sides.
    private static readonly (Key Key, KeyboardKey Raylib)[] All =
        [.. Enum.GetValues<Key>().Where(static key => key is not Key.None).Select(static key => (key, Enum.Parse<KeyboardKey>($"{key}")))];
    private static readonly bool[] Held = new bool[All.Length];

    public static KeyboardKey ToRaylib(Key key) => Array.Find(All, pair => pair.Key == key).Raylib;

    public static void ReportTo(Input input)
    {
        // A slow frame hears of several at once. What they wrote comes apart from them, and an Enter or a Backspace between letters must stay there.
        while ((KeyboardKey)Raylib.GetKeyPressed() is var pressed and not KeyboardKey.Null)
        {
            var at = Array.FindIndex(All, pair => pair.Raylib == pressed);
            if (at >= 0)
            {
                input.KeyDown(All[at].Key);
                Held[at] = true;
            }
            if (Writes(pressed)) Type(input);
        }
        for (var i = 0; i < All.Length; i++)
        {
            var held = (bool)Raylib.IsKeyDown(All[i].Raylib);
            if (held && (!Held[i] || Raylib.IsKeyPressedRepeat(All[i].Raylib))) input.KeyDown(All[i].Key);
            else if (!held && Held[i]) input.KeyUp(All[i].Key);
            Held[i] = held;
        }
        while (Type(input)) { }
    }

    /// <summary>Whether a key as a rule writes something.</summary>
    private static bool Writes(KeyboardKey key) => key is (>= KeyboardKey.Space and < KeyboardKey.Escape) or (>= KeyboardKey.Kp0 and < KeyboardKey.KpEnter);

    /// <summary>False when nothing more was written.</summary>
    private static bool Type(Input input)
    {
        var typed = Raylib.GetCharPressed();
        if (typed != 0) input.Type(char.ConvertFromUtf32(typed));
        return typed != 0;
    }
}
