using System.Globalization;

namespace Quillet.Service;

/// <summary>Rules for how players appear to others: a short name, and one of the game's own pictures.</summary>
public static class PlayerAppearance
{
    public const int MaxNameLength = 10, PictureCount = 24;

    private const string PicturePrefix = "avatar_";

    /// <summary>
    /// Whether names can contain this character. Angle brackets are markup in the game's texts. Surrogate pairs, such as emojis, can't be
    /// displayed, and shortening a name could split them.
    /// </summary>
    public static bool IsAllowedInName(char letter) => letter is not ('<' or '>') && !char.IsControl(letter) && !char.IsSurrogate(letter);

    /// <summary>Removes forbidden characters and shortens the name. The result can be empty.</summary>
    public static string CleanName(string? name)
    {
        var allowed = string.Concat((name ?? "").Where(IsAllowedInName));
        return (allowed.Length > MaxNameLength ? allowed[..MaxNameLength] : allowed).Trim();
    }

    public static string GetPictureName(int number) => $"{PicturePrefix}{number % PictureCount}";

    /// <summary>Returns null if this isn't the name of one of the game's pictures.</summary>
    public static int? FindPictureNumber(string? picture) =>
        picture?.StartsWith(PicturePrefix, StringComparison.Ordinal) == true
        && int.TryParse(picture.AsSpan(PicturePrefix.Length), NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number < PictureCount
            ? number : null;
}
