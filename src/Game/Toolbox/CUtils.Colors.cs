namespace Quillet.Game;

public static partial class CUtils
{
    private const string DefaultColor = "8BA0EF";

    /// <summary>From six hex digits.</summary>
    /// <exception cref="FormatException">The text is no colour.</exception>
    public static Color ConvertColor(string colorString) => colorString == "" ? DefaultColor : colorString;
}
