using System.Buffers.Binary;

namespace Quillet.Game;

/// <summary>
/// Stores arrays of texts or numbers as a single text. For example, "ab" and "c" are stored as "AwIB|abc". The Base64 header contains the type of the
/// items and the length of each text, and the texts follow. For an array of numbers, the header contains the numbers themselves.
/// </summary>
public static class CryptoPlayerPrefsX
{
    // The first byte of the Base64 data is the type of the array's items.
    private const byte NumberType = 1;
    private const byte TextType = 3;

    private const char Separator = '|';

    /// <summary>The length of the shortest Base64 text.</summary>
    private const int MinHeaderLength = 4;

    /// <summary>Stores an array of texts. Returns false if the array is empty, or if a text is null or longer than 255 characters.</summary>
    public static bool SetStringArray(string key, string?[] texts)
    {
        if (texts.Length == 0) return Refuse("The string array cannot have 0 entries when setting " + key);
        var header = new byte[texts.Length + 1];
        header[0] = TextType;
        for (var i = 0; i < texts.Length; i++)
        {
            if (texts[i] is not { } text) return Refuse("Can't save null entries in the string array when setting " + key);
            if (text.Length > byte.MaxValue) return Refuse("Strings cannot be longer than 255 characters when setting " + key);
            header[i + 1] = (byte)text.Length;
        }
        CPlayerPrefs.SetString(key, Convert.ToBase64String(header) + Separator + string.Concat(texts));
        return true;
    }

    /// <summary>Returns a stored array of texts. The array is empty if nothing is stored or the stored value is damaged.</summary>
    public static string[] GetStringArray(string key)
    {
        if (!CPlayerPrefs.HasKey(key)) return [];
        var stored = CPlayerPrefs.GetString(key);
        var separatorIndex = stored.IndexOf(Separator);
        var header = separatorIndex < MinHeaderLength ? null : DecodeHeader(stored[..separatorIndex]);
        if (header is null) return LogDamage("Corrupt preference file for " + key);
        if (header is not [TextType, ..]) return LogDamage(key + " is not a string array");

        var texts = new string[header.Length - 1];
        var position = separatorIndex + 1;
        for (var i = 0; i < texts.Length; i++)
        {
            var length = header[i + 1];
            if (position + length > stored.Length) return LogDamage("Corrupt preference file for " + key);
            texts[i] = stored.Substring(position, length);
            position += length;
        }
        return texts;
    }

    public static bool SetIntArray(string key, int[] numbers)
    {
        if (numbers.Length == 0) return Refuse("The Int32 array cannot have 0 entries when setting " + key);
        var bytes = new byte[1 + numbers.Length * sizeof(int)];
        bytes[0] = NumberType;
        for (var i = 0; i < numbers.Length; i++)
            BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(1 + i * sizeof(int)), numbers[i]);
        CPlayerPrefs.SetString(key, Convert.ToBase64String(bytes));
        return true;
    }

    /// <summary>Returns the bytes of a Base64 header: the type of the array, and the length of each text. Returns null if it isn't Base64.</summary>
    private static byte[]? DecodeHeader(string text)
    {
        var bytes = new byte[text.Length];
        return Convert.TryFromBase64String(text, bytes, out var byteCount) ? bytes[..byteCount] : null;
    }

    /// <summary>Logs why an array isn't stored, and returns false.</summary>
    private static bool Refuse(string error)
    {
        KeelLog.Log.Error(error);
        return false;
    }

    /// <summary>Logs why an array can't be read, and returns an empty one.</summary>
    private static string[] LogDamage(string error)
    {
        KeelLog.Log.Error(error);
        return [];
    }
}
