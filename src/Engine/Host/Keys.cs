using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The keys of the keyboard, as the window tells them.</summary>
internal static class Keys
{
    // Each has the same name on both sides.
    private static readonly (Key Key, KeyboardKey Raylib)[] All =
        [.. Enum.GetValues<Key>().Where(static key => key is not Key.None).Select(static key => (key, Enum.Parse<KeyboardKey>($"{key}")))];
    private static readonly bool[] Held = new bool[All.Length];

    public static KeyboardKey ToRaylib(Key key) => Array.Find(All, pair => pair.Key == key).Raylib;

    public static void Tell(Input input)
    {
        for (var i = 0; i < All.Length; i++)
        {
            var held = (bool)Raylib.IsKeyDown(All[i].Raylib);
            if (held && (!Held[i] || Raylib.IsKeyPressedRepeat(All[i].Raylib))) input.KeyDown(All[i].Key);
            else if (!held && Held[i]) input.KeyUp(All[i].Key);
            Held[i] = held;
        }
        // A key can also go down and up again between two looks at it.
        for (var pressed = Raylib.GetKeyPressed(); pressed != 0; pressed = Raylib.GetKeyPressed())
        {
            if (Raylib.IsKeyDown((KeyboardKey)pressed) || FromRaylib((KeyboardKey)pressed) is not (var key and not Key.None)) continue;
            input.KeyDown(key);
            input.KeyUp(key);
        }
        for (var typed = Raylib.GetCharPressed(); typed != 0; typed = Raylib.GetCharPressed())
            input.Type(char.ConvertFromUtf32(typed));
    }

    /// <summary>None for a key that no game asks for.</summary>
    private static Key FromRaylib(KeyboardKey key) => Array.Find(All, pair => pair.Raylib == key).Key;
}
