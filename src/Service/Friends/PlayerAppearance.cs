using System.Globalization;

namespace Quillet.Service;

/// <summary>Checks the names and pictures that players choose, because other players see them.</summary>
public static class PlayerAppearance
{
    public const int MaxNameLength = 10, PictureCount = 24;

    private const string PicturePrefix = "avatar_";

    /// <summary>
    /// Whether a player's name can contain this character. Angle brackets would be read as markup. Emojis and other surrogate pairs can't be displayed,
    /// and would be split if a long name is shortened.
    /// </summary>
    public static bool IsAllowedInName(char letter) => letter is not ('<' or '>') && !char.IsControl(letter) && !char.IsSurrogate(letter);

    /// <summary>Removes forbidden characters from a player's name and shortens it. The result can be empty.</summary>
    public static string CleanName(string? name)
    {
        var allowed = string.Concat((name ?? "").Where(IsAllowedInName));
        return (allowed.Length > MaxNameLength ? allowed[..MaxNameLength] : allowed).Trim();
    }

    public static string GetPictureName(int number) => $"{PicturePrefix}{number % PictureCount}";

    /// <summary>Returns the number of the picture with this name; null if the game has no such picture.</summary>
    public static int? FindPictureNumber(string? picture) =>
        picture?.StartsWith(PicturePrefix, StringComparison.Ordinal) == true
        && int.TryParse(picture.AsSpan(PicturePrefix.Length), NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number < PictureCount
            ? number : null;
}
