namespace Quillet.Engine;

/// <summary>The keys that the game handles. Typed text is reported separately, by <see cref="Input.Type"/>.</summary>
public enum Key
{
    None, Escape, Enter, Space, Backspace, Delete, Tab, Left, Right, Up, Down, Home, End, PageUp, PageDown, Grave,
    LeftShift, RightShift, LeftControl, RightControl, LeftSuper, RightSuper,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}
