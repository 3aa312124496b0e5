using System.Globalization;

namespace Quillet.Service;

/// <summary>How players appear to others: by a short name, and one of the game's own pictures.</summary>
public static class PlayerAppearance
{
    public const int MaxNameLength = 10, PictureCount = 24;

    private const string Start = "avatar_";

    /// <summary>In a text these two begin and end a format. What takes two places can't be shown, and half of it can't be kept.</summary>
    public static bool IsAllowedInName(char letter) => letter is not ('<' or '>') && !char.IsControl(letter) && !char.IsSurrogate(letter);

    /// <summary>What is left of it by the rules for names; it can be empty.</summary>
    public static string CleanName(string? name)
    {
        var plain = string.Concat((name ?? "").Where(IsAllowedInName));
        return (plain.Length > MaxNameLength ? plain[..MaxNameLength] : plain).Trim();
    }

    public static string GetPictureName(int number) => $"{Start}{number % PictureCount}";

    /// <summary>None if it names no picture of the game.</summary>
    public static int? FindPictureNumber(string? picture) =>
        picture?.StartsWith(Start, StringComparison.Ordinal) == true
        && int.TryParse(picture.AsSpan(Start.Length), NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number < PictureCount ? number : null;
}
