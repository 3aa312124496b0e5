using Newtonsoft.Json;

namespace Quillet.Game;

public static partial class XUtils
{
    /// <summary>Reads an object from <see cref="UPlayerPrefs"/>. Returns null if nothing is stored, and a new object if the value can't be read.</summary>
    public static T? ReadStoredObject<T>(string key) where T : new() =>
        CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<T>(UPlayerPrefs.GetString(key)), new T());
}
