using System.Buffers.Binary;

namespace Quillet.Game;

/// <summary>What an array in the store holds; the first byte of its text.</summary>
public enum ArrayType : byte { Float, Int32, Bool, String, Vector2, Vector3, Quaternion, Color }

/// <summary>Arrays, each kept as one text.</summary>
public static class CryptoPlayerPrefsX
{
    private const char Separator = '|';
    private const int ShortestHeader = 4;

    /// <summary>Answers false, and stores nothing, when the array is empty or a text is longer than 255 characters.</summary>
    public static bool SetStringArray(string key, string?[] stringArray)
    {
        if (stringArray.Length == 0) return Refuse("The string array cannot have 0 entries when setting " + key);
        var header = new byte[stringArray.Length + 1];
        header[0] = (byte)ArrayType.String;
        for (var i = 0; i < stringArray.Length; i++)
        {
            if (stringArray[i] is not { } text) return Refuse("Can't save null entries in the string array when setting " + key);
            if (text.Length > byte.MaxValue) return Refuse("Strings cannot be longer than 255 characters when setting " + key);
            header[i + 1] = (byte)text.Length;
        }
        CPlayerPrefs.SetString(key, Convert.ToBase64String(header) + Separator + string.Concat(stringArray));
        return true;
    }

    /// <summary>Empty when there is none, or a damaged one.</summary>
    public static string[] GetStringArray(string key)
    {
        if (!CPlayerPrefs.HasKey(key)) return [];
        var stored = CPlayerPrefs.GetString(key);
        var at = stored.IndexOf(Separator);
        var header = new byte[stored.Length];
        if (at < ShortestHeader || !Convert.TryFromBase64Chars(stored.AsSpan(0, at), header, out var count))
            return Damaged("Corrupt preference file for " + key);
        if (header[0] != (byte)ArrayType.String) return Damaged(key + " is not a string array");

        var texts = new string[count - 1];
        at++;
        for (var i = 0; i < texts.Length; i++)
        {
            var length = header[i + 1];
            if (at + length > stored.Length) return Damaged("Corrupt preference file for " + key);
            texts[i] = stored.Substring(at, length);
            at += length;
        }
        return texts;
    }

    public static bool SetIntArray(string key, int[] intArray)
    {
        if (intArray.Length == 0) return Refuse("The Int32 array cannot have 0 entries when setting " + key);
        var bytes = new byte[1 + intArray.Length * sizeof(int)];
        bytes[0] = (byte)ArrayType.Int32;
        for (var i = 0; i < intArray.Length; i++) BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(1 + i * sizeof(int)), intArray[i]);
        CPlayerPrefs.SetString(key, Convert.ToBase64String(bytes));
        return true;
    }

    private static bool Refuse(string fault)
    {
        KeelLog.Log.Error(fault);
        return false;
    }

    private static string[] Damaged(string fault)
    {
        KeelLog.Log.Error(fault);
        return [];
    }
}
