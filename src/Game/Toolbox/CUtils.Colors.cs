namespace Quillet.Game;

// Converts colours that are stored as text.
public static partial class CUtils
{
    private const string DefaultColor = "8BA0EF";

    /// <param name="hexCode">Six hexadecimal digits, or an empty text for the default colour.</param>
    /// <exception cref="FormatException">The text isn't a colour.</exception>
    public static Color ConvertColor(string hexCode) => hexCode == "" ? DefaultColor : hexCode;
}
