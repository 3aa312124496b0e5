using Newtonsoft.Json;

namespace Quillet.Game;

public static partial class XUtils
{
    /// <summary>From the plain store. None when nothing is stored, a new one when it can't be read.</summary>
    public static T? GetPlayerDataPlayerPrefs<T>(string key) where T : new() =>
        CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<T>(UPlayerPrefs.GetString(key)), new T());
}
